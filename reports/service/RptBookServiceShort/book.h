// The simplified register of services rendered. RptBookServiceShort.cpp has the order of its blocks; the daily register
// with its assessment, and the blocks behind it, have files of their own.
#pragma once

#include "reports/service/RptBookServiceShort/services.h"
#include "reports/service/servicebook.h"

namespace RptBookServiceShort {

// Sections that several blocks print.
constexpr int kTitulosDia = 9, kTexto = 12, kSubTitulo = 13, kFimCaixa = 17, kMedida = 26;  // the last one is a line's height

// Defined in blocks.cpp; a declaration is enough here because it is only passed by reference.
struct TListaRetidos;

// A page to be filled in by hand.
struct TPaginaPautada {
  // Opcao names the report parameter that switches the page on when it is 1.
  const char *Opcao, *Titulo;
  // The title section is printed once, the line section until the page is full.
  int SecaoTitulo, SecaoLinha;
};

// Collects the data of a period in IniciarPeriodo and prints it in ImprimirPeriodo, which relies
// on FApuracoes, FServicos, FRetencoes and FTemObservacoes being loaded for the same days.
// FImprimiu gathers over all periods of an establishment whether a block was printed; if none was,
// FinalizarEstab prints the page for no movement.
class TRptBookServiceShort : public TLivroServico {
 public:
  explicit TRptBookServiceShort(TnrwReport& report)
      : TLivroServico(
            report,
            {.TipoLivro = 9,
             .PaginaRiscada =
                 {.Secao = kTexto, .Rotulo = "etiTexto", .Valor = "pTexto", .Fim = kFimCaixa, .FimNoTexto = true, .Linhas = 26, .Deslocamento = 10},
             .CortarFim = true,
             .CompletarVerso = false}) {
    // Set once for all runs; ImprimirDemonstrativoISS changes only the establishment and the
    // dates.
    FDMDemo.SetParam("pDetalhar", 0);
  }
  std::string Versao() const override { return "[versao: 1.1.31.0]"; }

 private:
  // Sums of one rate over the days of the period. A default one, all zeros, serves for an
  // assessment without any rate. ImpostoProprio is the tax less what customers withheld.
  struct TSoma {
    Currency Bruto, Deducao, Liquido, ImpostoProprio;
  };

  void LerParametros() override;
  TnClientDataSet& CarregarPeriodos() override;
  void IniciarEstab() override;
  bool ImprimeInativo() override { return FApurado; }
  bool IniciarPeriodo() override;
  void ImprimirPeriodo() override;
  void FinalizarEstab() override;
  void ImprimirPeriodoSemMovimentacao(bool reservado = false) override;

  void ConfigurarColunas() const;
  void ImprimirServicos();
  void ImprimirAliquota(const TAliquota& aliquota);
  void ImprimirDia(TDateTime data, const TDia& dia);
  void ImprimirApuracao(const TSoma& soma);
  void ImprimirLinhaApuracao(std::string_view texto, std::string_view valor = {});
  bool EhRegimeEstimativa();
  std::string PegarValorApurado() const;
  std::string PegarDataVencimento() const;
  // Decides both whether room is reserved for signatures and whether they are printed, so the two
  // cannot disagree.
  bool TemAssinaturas() const { return FAssinSocio == 1 || FAssinSocio == 2 || FImpContador; }
  void ImprimirAssinaturas();

  void ImprimirRetencoes();
  void ImprimirRetidos(const TListaRetidos& lista, const std::vector<TDocumentoRetido>& documentos);
  void ImprimirOutrasOperacoes();
  void ImprimirObservacoes();
  void ImprimirDemonstrativoISS(const TDatasPeriodo& apuracao);
  void ImprimirPaginaPautada(const TPaginaPautada& pagina);

  void IniciarBloco(const char* titulo, int colunas);
  void ImprimirTexto(std::string_view texto, bool negrito = false) const;
  void ImprimirLinhaEmBranco() const { ImprimirEmBranco(kTexto, {"pTexto"}); }
  void ImprimirLinhaTracejada() const;
  void MostrarLinhaVertical(bool visivel) const;

  // Kept as a number, not a flag, because ImprimeAssinaturas receives the value itself; 1 and 2
  // ask for a signature.
  int FAssinSocio = 0;
  // FListarRetencao also affects the register: with the lists on, ISS withheld on entries no
  // longer calls for an assessment in a period without services.
  bool FImpContador = false, FListarRetencao = false, FListarApuracaoISSQN = false, FConsiderarImpostoPago = false;
  std::vector<TPaginaPautada> FPaginasPautadas;  // those that the user wants

  bool FApurado = false;                  // the establishment has closed periods
  bool FImprimiu = false;                 // and a block with something in it
  bool FTemObservacoes = false;           // the period has some
  std::vector<TDatasPeriodo> FApuracoes;  // of the period
  // The last warning shown about signatures; IniciarEstab clears it so that the next establishment
  // is warned again.
  std::string FFaltaAssinatura;

  TServicos FServicos;
  // Also passed to FServicos.PorAliquota, which takes from it what was withheld from each posting.
  TRetencoes FRetencoes;
  TnDMPowerParam FDMDemo{"TkTaxDPGerarISSQN"};
  TObservacoesLivro FObs{*this, {.Valor = "pTexto", .Rotulo = "etiTexto", .Linha = kTexto, .Medida = kTexto, .Fim = kFimCaixa, .LinhaTexto = 0}};
  // Newest first, so the first record is the option in force on the given date.
  TConsulta curOpcao{
      "select APURAISSQN, REGIMEESTIMAFIXA from OPCAOISSQN where CODIGOEMPRESA = :pCodigoEmpresa and CODIGOESTAB = :pCodigoEstab"
      " and DATAISSQN <= :pDataInicial order by DATAISSQN desc"};
  // The inner join leaves out postings whose operation code has no entry in OPERACAOFIS.
  TConsulta curOutraOperacao{
      "select OO.CODIGOOPERACAOFIS, OO.DATALCTOFIS, OO.VALOROUTRAOPERACAOFIS, OO.OBSERVOUTRAOPERACAOFIS, O.DESCROPERACAOFIS"
      " from OUTRAOPERACAOFIS OO join OPERACAOFIS O on O.CODIGOOPERACAOFIS = OO.CODIGOOPERACAOFIS"
      " where OO.CODIGOEMPRESA = :CodigoEmpresa and OO.CODIGOESTAB = :CodigoEstab and OO.DATALCTOFIS between :DataInicial and :DataFinal"
      " and OO.CODIGOOPERACAOFIS between 440 and 446",
      "DATALCTOFIS"};
};

}  // namespace RptBookServiceShort
