// Back cover of a bound book: its title and number, the years that it covers, and the establishment.
#include "platform/platform.h"

namespace RptBookBackCover {

// The title keeps accented letters as they were typed.
std::string MaiusculasSemAcento(std::string texto) {
  // Just the unaccented letters a to z change, so "Março" becomes "MARçO".
  for (char& letra : texto)
    if (letra >= 'a' && letra <= 'z') letra = static_cast<char>(letra - 'a' + 'A');
  return texto;
}

std::string TextoInscricao(const TField& tipo, const TField& numero) {
  constexpr const char* kNomes[] = {"CPF:  ", "CNPJ: ", "CEI:  "};
  const int codigo = tipo.AsInteger();
  // The codes count from 1 and the labels from 0, so code 2 picks "CNPJ: ". A code outside 1 to 3
  // gives the number without a label, and the range test keeps the index inside the array.
  return (codigo >= 1 && codigo <= 3 ? kNomes[codigo - 1] : "") + numero.AsString();
}

class TRptBookBackCover : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }
  void ImprimirInterno() override;

 private:
  void PreencherLivro() const;
};

void TRptBookBackCover::ImprimirInterno() {
  TnClientDataSet& selecao = DataSetSelecao();
  if (selecao.IsEmpty()) return;
  // The book's own parameters are the same for each establishment, so they are filled once, ahead
  // of the loop.
  PreencherLivro();
  for (selecao.First(); !selecao.Eof(); selecao.Next()) {
    RepParam("pNomeEstab", UpperCase(selecao["NomeEstabCompleto"].AsString()));
    RepParam("pInscrFederal", TextoInscricao(selecao["TipoInscr"], selecao["InscrFederal"]));
    RepPrintSections({8, 9});
    Relatorio().CSLShowProgress(selecao);
  }
}

void TRptBookBackCover::PreencherLivro() const {
  const std::string inicio = RepParam("pDataInicial"), fim = RepParam("pDataFinal");
  // Both parameters have to hold text that StrToDate can read, as just their years are used here.
  const int primeiro_ano = YearOf(StrToDate(inicio)), ultimo_ano = YearOf(StrToDate(fim));
  RepParam("pTituloLivro", MaiusculasSemAcento(RepParam("pTituloLivro")));
  RepParam("pNumeroLivro", "Nº " + RepParam("pNumero"));
  // A range from 2022 to 2023 gives "ANO 2022/2023", and one inside 2023 gives "ANO 2023".
  RepParam("pAno", "ANO " + IntToStr(primeiro_ano) + (ultimo_ano == primeiro_ano ? "" : "/" + IntToStr(ultimo_ano)));
  RepParam("pExercicio", RepParamBoolean("pGeraInfExercicio") ? "EXERCÍCIO " + inicio + " a " + fim : "");
}

ReportClass<TRptBookBackCover> FClassDll;

}  // namespace RptBookBackCover
