// Monthly ICMS statement of Rondônia.
#include "reports/icmsstatements/icmsstatement.h"

namespace RptStatementIcmsRO {

// Prints entries and exits by origin or destination, then the assessment, stock, further
// information, advance credit and state debits, in the order of ImprimirBlocos(). The operations,
// the assessment and the advance credit show their title inside the section of their column
// titles, which ImprimirLista() prints once; the debits keep the two apart. Sections that must not
// part from what follows go through ImprimirComSeguinte(), so the code checks for rows first or
// prints the pending section itself.
constexpr int kEspaco = 17, kTitulo = 18, kRegua = 16, kTitulosCFOP = 10, kCFOP = 11;
enum TTipoReg { Titulo = 1 };

constexpr TColuna kColunasCFOP[] = {{"CFOP", "pCFOP", TForma::Texto},
                                    {"DescrCFOP", "pDescricao", TForma::Texto},
                                    {"ValorContabil", "pValorContabil"},
                                    {"ValorImposto", "pImposto"},
                                    {"Isentas", "pIsentas"},
                                    {"Outras", "pOutras"},
                                    {"BaseCalculo", "pBaseCalculo"}};
constexpr TColuna kColunasApuracao[] = {{"Descricao", "pDescricao", TForma::Texto}, {"Valor", "pValor"}};
// R1 to R6 are general parameters: R1 is a date here and in kColunasDebito but an amount in
// kColunasInfCompl, so the section decides what they mean.
constexpr TColuna kColunasEstoque[] = {{"DATAINVINICIAL", "R1", TForma::Texto}, {"VLRINICIALTRIBUTAR", "R2"}, {"VLRINICIALOUTRASISENTAS", "R3"},
                                       {"DATAINVFINAL", "R4", TForma::Texto},   {"VLRFINALTRIBUTAR", "R5"},   {"VLRFINALOUTRASISENTAS", "R6"}};
constexpr TColuna kColunasInfCompl[] = {
    {"Operacao", "pOperacao", TForma::Texto}, {"Descricao", "pDescricao", TForma::Texto}, {"VALOR", "R1"}, {"INCENTFIS", "R2"}, {"DEBITOICMS", "R3"},
    {"RECEITA", "R4", TForma::Texto}};
constexpr TColuna kColunasCredito[] = {{"Operacao", "pOperacao", TForma::Texto},
                                       {"Descricao", "pDescricao", TForma::Texto},
                                       {"Documento", "pDocumento", TForma::Texto},
                                       {"Parcela", "pParcela", TForma::Texto},
                                       {"Valor", "pValor"}};
constexpr TColuna kColunasDebito[] = {{"DataInicial", "R1", TForma::Data},
                                      {"DataFinal", "R2", TForma::Data},
                                      {"DataVencimento", "R3", TForma::Data},
                                      {"CodigoImposto", "R4", TForma::Texto},
                                      {"ValorDebito", "R5"}};

struct TGrupo {
  const char* Titulo;
  // The bound is fixed at three: a fourth list needs a larger one, and a group with fewer would
  // leave an entry without a dataset name.
  TBloco Listas[3];
};
// The six lists share sections and columns and differ only in dataset and title.
constexpr TGrupo kOperacoes[] = {{"ENTRADAS",
                                  {{"cdsEntEstado", "Entradas do Estado", kTitulosCFOP, kCFOP, kColunasCFOP},
                                   {"cdsEntOutEstado", "Entradas de Outros Estados", kTitulosCFOP, kCFOP, kColunasCFOP},
                                   {"cdsEntExterior", "Entradas do Exterior", kTitulosCFOP, kCFOP, kColunasCFOP}}},
                                 {"SAÍDAS",
                                  {{"cdsSaiEstado", "Saídas para o Estado", kTitulosCFOP, kCFOP, kColunasCFOP},
                                   {"cdsSaiOutEstado", "Saídas para Outros Estados", kTitulosCFOP, kCFOP, kColunasCFOP},
                                   {"cdsSaiExterior", "Saídas para o Exterior", kTitulosCFOP, kCFOP, kColunasCFOP}}}};
constexpr TBloco kApuracao{"cdsApuracao", "APURAÇÃO", 12, 13, kColunasApuracao};
constexpr TBloco kEstoque{"cdsEstoque", "ESTOQUE/INVENTÁRIO", 21, 22, kColunasEstoque};
constexpr TBloco kInfCompl{"cdsInfCompl", "INFORMAÇÕES COMPLEMENTARES", 19, 20, kColunasInfCompl, {.OmiteZerados = true}};
constexpr TBloco kCreditoAntecipado{"cdsCredFisAnt", "CRÉDITO FISCAL ANTECIPADO", 14, 15, kColunasCredito};
constexpr TBloco kDebitos{"cdsDebitosEst", "DÉBITOS ESTADUAIS", 23, 24, kColunasDebito};

class TRptStatementIcmsRO : public TDemonstrativoICMS {
 public:
  // A block's title stands between a space and a rule, and the same rule closes the block. With
  // Nada, Blocos repeats no title on new pages.
  explicit TRptStatementIcmsRO(TnrwReport& report)
      : TDemonstrativoICMS(report, {"TkTaxDPGerarICMSRO",
                                    {.Titulo = kTitulo,
                                     .ValorTitulo = "pTitulo",
                                     .Repeticao = TBlocos::TRepeticao::Nada,
                                     .AcimaTitulo = kEspaco,
                                     .AbaixoTitulo = kRegua,
                                     .Fecho = kRegua}}) {}
  std::string Versao() const override { return "[versao: 1.1.96.0]"; }

 private:
  void ImprimirBlocos() override;
  void ImprimirOperacoes(const TGrupo& grupo);
  void ImprimirApuracao();
  void ImprimirCreditoAntecipado();
  void ImprimirDebitos();
  void ImprimirSeparada(TnClientDataSet& linhas, const TBloco& bloco, const TBlocos::TAjuste& ajustar);
  void ImprimirLista(TnClientDataSet& linhas, const TBloco& bloco, const TBlocos::TAjuste& ajustar = {});
};

void TRptStatementIcmsRO::ImprimirBlocos() {
  for (const TGrupo& grupo : kOperacoes) ImprimirOperacoes(grupo);
  ImprimirApuracao();
  // These two need no adjustment of their rows, so Blocos prints them whole, without a method
  // here.
  for (const TBloco& bloco : {kEstoque, kInfCompl}) Blocos.ImprimirSeparado(Dados(bloco.Dados), bloco);
  ImprimirCreditoAntecipado();
  ImprimirDebitos();
}

// The group's title stands also where there was no movement.
void TRptStatementIcmsRO::ImprimirOperacoes(const TGrupo& grupo) {
  RepPrintSection(kEspaco);
  Blocos.ImprimirTitulo(grupo.Titulo);
  ImprimirComSeguinte(kRegua);
  for (const TBloco& lista : grupo.Listas) {
    TnClientDataSet& linhas = Dados(lista.Dados);
    if (!linhas.IsEmpty()) ImprimirLista(linhas, lista);
  }
  // If the three lists are empty, nothing follows the rule that was held back to stay with the
  // next section, so it is printed here; otherwise it would wait for whatever comes after the
  // group.
  Relatorio().ImprimirPendentes();
}

void TRptStatementIcmsRO::ImprimirApuracao() {
  TnClientDataSet& linhas = Dados(kApuracao.Dados);
  ImprimirSeparada(linhas, kApuracao, [&](auto& linha) {
    // OmiteOperacao() judges by the operation and the amount together; section 0 keeps the row
    // from printing.
    if (OmiteOperacao(linhas["OPERACAO"], linhas["Valor"])) linha.Secao = 0;
    linha.Negrito = linha.ComSeguinte = linhas["TIPOREG"].AsInteger() == Titulo;
    // A heading shows no amount: with TIPOREG 1 an empty text takes the place of Valor, whatever
    // the field holds.
    if (linha.Negrito) linha.Valores.emplace_back("pValor", "");
  });
}

void TRptStatementIcmsRO::ImprimirCreditoAntecipado() {
  TnClientDataSet& linhas = Dados(kCreditoAntecipado.Dados);
  ImprimirSeparada(linhas, kCreditoAntecipado, [&](auto& linha) {
    if (OmiteOperacao(linhas["Operacao"], linhas["Valor"])) linha.Secao = 0;
  });
}

void TRptStatementIcmsRO::ImprimirSeparada(TnClientDataSet& linhas, const TBloco& bloco, const TBlocos::TAjuste& ajustar) {
  // Leaves before the space is printed, so an empty list makes no gap, unlike the groups of
  // operations, which keep their title.
  if (linhas.IsEmpty()) return;
  ImprimirComSeguinte(kEspaco);
  ImprimirLista(linhas, bloco, ajustar);
}

// The title shows in the section of the column titles.
void TRptStatementIcmsRO::ImprimirLista(TnClientDataSet& linhas, const TBloco& bloco, const TBlocos::TAjuste& ajustar) {
  // pTitulo is set first because the section printed next shows it. Callers must have checked for
  // rows, since the titles and the closing are printed without a test.
  RepParam("pTitulo", bloco.Titulo);
  ImprimirComSeguinte(bloco.SecaoTitulos);
  Blocos.ImprimirLinhas(linhas, bloco, ajustar);
  Blocos.Fechar(bloco);
}

// The only column titles that new pages repeat.
void TRptStatementIcmsRO::ImprimirDebitos() {
  TnClientDataSet& debitos = Dados(kDebitos.Dados);
  // The debits do not pass through ImprimirSeparada(), so they need their own test before the
  // space and the title.
  if (debitos.IsEmpty()) return;
  RepPrintSection(kEspaco);
  Blocos.ImprimirTitulo(kDebitos.Titulo);
  ImprimirComSeguinte(kRegua);
  // Prints the column titles and keeps them for new pages until Encerrar(). The block's title went
  // through ImprimirTitulo() and is not among them.
  Blocos.Titulos.Imprimir({{kDebitos.SecaoTitulos}});
  Blocos.ImprimirLinhas(debitos, kDebitos);
  Blocos.Titulos.Encerrar();
}

ReportClass<TRptStatementIcmsRO> FClassDll;

}  // namespace RptStatementIcmsRO
