/*
 * Prints an assessment over the months of one year, as a single matrix or as a sheet for each
 * month. ImprimirEstab fetches the rows and picks the month columns, and IniciarPagina takes the
 * titles of a page from FMeses. So FMeses has to be right before the first line of a page is
 * printed.
 */
#include "reports/icmsstatements/monthmatrix.h"

#include "reports/shared/monthline.h"

namespace {

constexpr int kItemDaFicha = 11, kTexto = 12, kSobOsTitulos = 13;
constexpr TLinhaMensal kTitulos = {9, {"CTexto", "CValor1", "CValor2", "CValor3", "CValor4"}};
constexpr TLinhaMensal kItem = {10, {"RTexto", "RValor1", "RValor2", "RValor3", "RValor4"}};

std::string Item(const TnClientDataSet& dados) { return dados["Seq"].AsString() + "." + dados["Descricao"].AsString(); }

}  // namespace

void TMatrizMensal::LerParametros() {
  const TDateTime ultima = RepParamDate("pCompetFinal");
  FDataInicial = RepParamDate("pCompetInicial");
  FDataFinal = EndOfTheMonth(ultima);
  if (!FDataInicial || !ultima) throw Exception("Competência não informada!");
  VerificarOrdem("Competência final menor que inicial!");
  if (YearOf(FDataInicial) != YearOf(FDataFinal)) throw Exception("A Competência inicial e final devem estar no mesmo Ano!");
  FFichaIndividual = RepParamBoolean("pFichaIndividual");
  // Compares with `ultima`, because FDataFinal has already moved to the end of its month. A single
  // month shows its name alone, and a longer period both names joined by " a ".
  RepParam("pPeriodo", MesAno(FDataInicial) + (FDataInicial == ultima ? "" : " a " + MesAno(ultima)));
}

void TMatrizMensal::PrepararProvedor() {
  FDM->SetParam("pCompetenciaIni", FDataInicial);
  FDM->SetParam("pCompetenciaFim", FDataFinal);
  FDM->SetParam("pDetalhar", 0);
}

void TMatrizMensal::ImprimirEstab() {
  MostrarInscricaoEstadual();
  for (const TLinhaMensal& linha : {kTitulos, kItem})
    for (const auto valor : linha.Valores) RepParam(valor, "");
  // Emptied before the check for rows, so that an establishment without any doesn't keep the
  // columns of the one before.
  FMeses.clear();
  TnClientDataSet& dados = Dados("cdsDados");
  if (dados.IsEmpty()) return;
  FMeses = ColunasDosMeses(dados);
  // Without a month column there would be no sheet at all, so the matrix then prints the items as
  // plain text, even for a user who asked for sheets.
  if (FFichaIndividual && !FMeses.empty()) {
    ImprimirFichas(dados);
  } else {
    ImprimirMatriz(dados);
  }
}

// The months are the last columns of the result, from the first one whose title names the year.
std::vector<TField> TMatrizMensal::ColunasDosMeses(const TnClientDataSet& dados) const {
  const std::string ano = IntToStr(YearOf(FDataInicial));
  std::vector<TField> meses;
  for (int i = 0; i < dados.FieldCount(); ++i) {
    const TField coluna = dados.Fields(i);
    // Once one title has matched, each later column is taken whatever its title. With 2023 and the
    // titles Seq, Descricao, 01/2023 and Total, the last two are the result.
    if (!meses.empty() || Pos(ano, coluna.DisplayLabel()) > 0) meses.push_back(coluna);
  }
  return meses;
}

// The sheet of one month has its title in the last column.
void TMatrizMensal::IniciarPagina() {
  ImprimirMeses(*this, kTitulos, "Discriminação", TitulosDosMeses(FMeses), FFichaIndividual ? TAlignment::Right : TAlignment::Left);
  RepPrintSection(kSobOsTitulos);
}

void TMatrizMensal::ImprimirMatriz(TnClientDataSet& dados) const {
  for (dados.First(); !dados.Eof(); dados.Next()) {
    if (dados["Seq"].IsNull()) {
      ImprimirTitulo(dados);
    } else if (FMeses.empty()) {
      ImprimirTexto(Item(dados), false);
    } else {
      ImprimirMeses(*this, kItem, Item(dados), ValoresDosMeses(FMeses));
    }
  }
}

void TMatrizMensal::ImprimirFichas(TnClientDataSet& dados) {
  // The loop runs over a list of its own, since FMeses is replaced inside it.
  for (const TField& mes : ColunasDosMeses(dados)) {
    // The page ends before FMeses changes, so that the next one opens under the title of its own
    // month.
    RepEndOfPage(true);
    FMeses = {mes};
    for (dados.First(); !dados.Eof(); dados.Next()) {
      if (dados["Seq"].IsNull()) {
        ImprimirTitulo(dados);
        continue;
      }
      RepParam("RTexto", Item(dados));
      RepParam("RValor1", Dinheiro(mes.AsFloat()));
      RepPrintSection(kItemDaFicha);
    }
  }
}

void TMatrizMensal::ImprimirTitulo(const TnClientDataSet& dados) const {
  // The first row is number 1 and gets no blank line above it.
  if (dados.RecNo() > 1) ImprimirLinhaEmBranco();
  ImprimirTexto(dados["Descricao"].AsString(), true);
}

void TMatrizMensal::ImprimirLinhaEmBranco() const {
  // Titles and blank lines share this label, which may still be bold from the last title.
  Relatorio().LabelByName("etiTitulo").SetBold(false);
  ImprimirEmBranco(kTexto, {"RTexto"});
}

void TMatrizMensal::ImprimirTexto(std::string_view texto, bool negrito) const {
  Relatorio().LabelByName("etiTitulo").SetBold(negrito);
  RepParam("RTexto", texto);
  if (negrito) ImprimirComSeguinte(kTexto);
  else RepPrintSection(kTexto);
}
