// Hand-over receipt of fiscal documents: for each establishment its address, then month by month the entries and the
// exits, two to a line.
#include "reports/shared/companywalk.h"
#include "reports/shared/totalsprovider.h"

namespace RptReceiptDocTax {

constexpr int kLinha = 10, kTexto = 11, kSeparador = 12, kMedida = 14;

struct TDirecao {
  const char *Origem, *Nome;
  bool ComInscricao;  // the supplier's registration stands beside the document
};
constexpr TDirecao kDirecoes[] = {{"A", "Entrada", true}, {"B", "Saída", false}};

class TRptReceiptDocTax : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 1.1.31.0]"; }

 private:
  void LerParametros() override;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.Secoes = {8, 8}, .SecaoTitulos = 9}; }
  TPaginas Paginas() const override { return TPaginas::PorEmpresa; }
  void ImprimirEmpresa() override;
  void ImprimirDestinatario();
  void ListarProtocoloFiscal(TnClientDataSet& documentos, const TDirecao& direcao, TDateTime mes);
  void PreencherColuna(int coluna, const TnClientDataSet* documento, bool com_inscricao);
  void ImprimirTitulo(const std::string& texto) const;

  TnDMPowerParam FDM{"TkTaxDPListarLctoFisTotal"};
  TnClientDataSet &cdsFilial = FDM.FindComponent("cdsFilial"), &cdsPessoa = FDM.FindComponent("cdsPessoa"),
                  &cdsMunicipio = FDM.FindComponent("cdsMunicipio");
};

void TRptReceiptDocTax::LerParametros() {
  LerPeriodo("A data inicial deve ser inferior a data final.");

  PedirTotais(
      FDM,
      {.DataInicial = FDataInicial, .DataFinal = FDataFinal, .TipoTotal = "0", .Impostos = {kICMS, kISSQN, kIPI}, .Entradas = true, .Saidas = true});
  FDM.SetParam("pListarDadosPessoa", 1);
  cdsFilial.SetIndexFieldNames("CODIGOESTAB");
  cdsPessoa.SetIndexFieldNames("CODIGOPESSOA");
  cdsMunicipio.SetIndexFieldNames("SIGLAESTADO;CODIGOMUNIC");
}

void TRptReceiptDocTax::ImprimirEmpresa() {
  FDM.Executar(FCodigoEmpresa, FCodigoEstab, FDataInicial, FDataFinal);
  TnClientDataSet& documentos = FDM.FindComponent("DataSetDocFiscal");
  if (documentos.IsEmpty()) return;
  documentos.SetIndexFieldNames("ORIGEM;DATALCTOFIS;NUMERONF;ESPECIENF;SERIENF");
  cdsFilial.FindKey({FCodigoEstab});
  ImprimirDestinatario();
  for (TDateTime mes = StartOfTheMonth(FDataInicial); mes <= FDataFinal; mes = IncMonth(mes))
    for (const TDirecao& direcao : kDirecoes) ListarProtocoloFiscal(documentos, direcao, mes);
}

void TRptReceiptDocTax::ImprimirTitulo(const std::string& texto) const {
  RepParam("RTexto", texto);
  ImprimirComSeguinte(kTexto);
}

void TRptReceiptDocTax::ImprimirDestinatario() {
  const auto campo = [this](const char* coluna) { return cdsFilial[coluna].AsString(); };
  ImprimirTitulo("DESTINATÁRIO: " + UpperCase(campo("NOMEESTAB")) + "  -  " +
                 FormatarInscrFederal(cdsFilial["TIPOINSCR"], cdsFilial["INSCRFEDERAL"]));
  std::string endereco = "Endereço: " + campo("LOGRADESTAB") + " " + campo("ENDERECOESTAB") + ", ";
  for (const auto coluna : {"NUMENDERESTAB", "COMPLENDERESTAB", "BAIRROENDERESTAB"}) endereco += TemDados(campo(coluna), ", ");
  const bool com_municipio = cdsMunicipio.FindKey({cdsFilial["SIGLAESTADO"].Value(), cdsFilial["CODIGOMUNIC"].Value()});
  const std::string municipio = com_municipio ? cdsMunicipio["NOMEMUNIC"].AsString() : "";
  endereco += municipio + " / " + campo("SIGLAESTADO") + " - " + campo("CEPENDERESTAB");
  if (!campo("NUMEROFONE").empty()) endereco += "   -   Telefone: " + FormatarDddFone(campo("DDDFONE"), campo("NUMEROFONE"));
  ImprimirTitulo(endereco);
  ImprimirSeCouber(kSeparador);
}

void TRptReceiptDocTax::ListarProtocoloFiscal(TnClientDataSet& documentos, const TDirecao& direcao, TDateTime mes) {
  documentos.SetRange({direcao.Origem, mes}, {direcao.Origem, EndOfTheMonth(mes)});
  if (documentos.IsEmpty()) return;
  QuebrarSeNaoCouber({{kMedida}});
  ImprimirTitulo(UpperCase(direcao.Nome) + "S de " + UpperCase(NomeMes(MonthOf(mes))));
  Currency total;
  const int quantidade = documentos.RecordCount();
  for (documentos.First(); !documentos.Eof();) {
    for (const int coluna : {1, 2}) {
      const bool ha = !documentos.Eof();
      PreencherColuna(coluna, ha ? &documentos : nullptr, direcao.ComInscricao);
      if (!ha) continue;
      total += documentos["VALORCONTABIL"].AsCurrency();
      documentos.Next();
    }
    // The count and total don't begin a page without any of them.
    if (documentos.Eof()) ImprimirComSeguinte(kLinha);
    else RepPrintSection(kLinha);
  }
  documentos.CancelRange();
  ImprimirEmBranco(kTexto, {"RTexto"});
  RepParam("RTexto", std::string("*** Quantidade de Notas de ") + direcao.Nome + ": " + FormatFloat("#,##0", quantidade) +
                         "    *** Valor Contábil Total " + Dinheiro(total));
  RepPrintSection(kTexto);
  ImprimirSeCouber(kSeparador);
}

// Without a document the column stays empty.
void TRptReceiptDocTax::PreencherColuna(int coluna, const TnClientDataSet* documento, bool com_inscricao) {
  const std::string numero = IntToStr(coluna);
  const auto campo = [&](const char* nome) { return documento ? (*documento)[nome].AsString() : std::string(); };
  const std::string valor = campo("VALORCONTABIL");
  RepParam("RDia" + numero, campo("DATALCTOFIS"));
  RepParam("RSerie" + numero, documento ? TextoSerie((*documento)["SERIENF"], (*documento)["SUBSERIENF"]) : "");
  RepParam("RNrLcto" + numero, campo("CHAVELCTOFIS"));
  const bool achou = documento && com_inscricao && cdsPessoa.FindKey({(*documento)["CODIGOPESSOA"].Value()});
  RepParam("RInscrFederal" + numero, achou ? cdsPessoa["INSCRFEDERAL"].AsString() : "");
  RepParam("RValor" + numero, valor.empty() ? "" : Dinheiro((*documento)["VALORCONTABIL"].AsCurrency()));
}

ReportClass<TRptReceiptDocTax> FClassDll;

}  // namespace RptReceiptDocTax
