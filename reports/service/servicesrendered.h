// The register of services rendered, for its two models (RptBookService and RptBookServiceISS): the invoices of a
// period with their descriptions, and the lists of ISS withheld at source.
//
// For each period the book calls CarregarNotas, which orders the lines by invoice. Each list begins with IniciarLista, on
// a page of its own; ImprimirNota then prints one line of an invoice after the other, and ImprimirRetidos a whole list of
// withheld ISS.
#pragma once

#include "reports/service/servicebook.h"
#include "reports/service/withheldiss.h"

struct TListaISS {
  const char *Movimento, *Operacao, *Imposto;
  const char *Titulo = "", *Pessoa = "", *Total = "";  // of a list of withheld ISS
};
inline constexpr TListaISS kNotas{"S A Í D A S", "Débito", "Debitado"};
inline constexpr TListaISS kSaidasRetidas{
    "S A Í D A S   R E T I D A S", "Débito", "Debitado", "NOTAS FISCAIS RETIDAS - SAÍDAS", "Tomador do Serviço", "Total das Retenções de Saídas"};
inline constexpr TListaISS kEntradasRetidas{
    "E N T R A D A S   R E T I D A S", "Crédito", "Creditado", "NOTAS FISCAIS RETIDAS - ENTRADAS", "Prestador do Serviço",
    "Total das Retenções de Entradas"};

// Where a list of withheld ISS prints; 0 stands for no section.
struct TSecoesRetidos {
  int Cabecalho, Linha, EntreLinhas, AntesDoTotal, Total, Fim;
};
struct TConfigPrestados {
  TSecoesRetidos Grafico, Texto;
  const char* ValorTotal;         // the report value of the total withheld
  const char* RecuoDoTotal = "";  // stands before the total's name
  int MedidaTexto = 0;            // where this no longer fits, the text layout closes the page before an invoice line
};

class TLivroPrestados : public TLivroServico {
 protected:
  // Accounting value, base, tax, exempt and other values of a line.
  using TValoresNota = std::array<Currency, 5>;
  struct TMapNota {
    MAP_FIELDS(CodigoCFOP, DataLctoFis, NumeroNF, NumeroNFFinal, EspecieNF, SerieNF, SubSerieNF, AliqImposto, ValorContabil, ValorContabilCFOP,
               BaseImposto, ValorImposto, IsentasImposto, OutrasImposto, Seq, ComplHist, NomePessoa, TipoInscr, InscrFederal, InscrEstad,
               SiglaEstadoPessoa, CodigoMunicPessoa, ContaCtbLivro, Cancelada, ChaveLctoFis)
  };
  // Of `pListarRetidos`: withheld ISS shows as a note under its invoice, or in lists of its own.
  enum class TRetencao { SobAsNotas, Saidas, Entradas };

  TLivroPrestados(TnrwReport& report, TConfigLivro config, TConfigPrestados prestados)
      : TLivroServico(report, std::move(config)), FPrestados(prestados) {}

  void LerParametros() override;
  void ImprimirPeriodoSemMovimentacao(bool reservado) override;

  // The column titles of a list, at the top of its pages.
  virtual TTitulosRepetidos::TLista Titulos(const TListaISS& lista) const = 0;
  // What a model adds to an invoice line: to its document columns, and behind it.
  virtual void PreencherDocumento() const;
  virtual void CompletarNota(const TValoresNota&) = 0;
  // The accounting value of the invoice that begins at the current line.
  virtual Currency ContabilDaNota() { return FNota.ValorContabil.AsCurrency(); }

  // Where `quebra` names a column, an invoice stands once for each of its values, and these one after the other.
  void CarregarNotas(std::string_view filtro, const std::string& quebra = {});
  void IniciarLista(const TListaISS& lista);
  void ImprimirNota();
  // What tells the invoice of the current line from the others.
  TStrings Documento() const;
  bool TemTotal() const;
  void PreencherTotal() const;
  // An invoice line, or a total. What prints below an invoice stays on its page.
  void ImprimirLinha(TVezes descricao = {0, 0}, TVezes complemento = {0, 0});
  void LimparValores() const;
  void ImprimirRetidos(const TListaISS& lista, const std::vector<TRetidoISS>& retidos);
  bool Listar(TRetencao retencao) const;

  int FListarRetidos = 0;
  bool FListarApuracaoISSQN = false;

  TVezes FComplemento{0, 0};          // the lines that CompletarNota prints
  const TListaISS* FLista = &kNotas;  // the one in progress
  TValoresNota FTotal{};
  TStrings FDocumento;                     // the invoice of the line printed last
  std::vector<TRetidoISS> FSaidasRetidas;  // from the invoices printed, each posting once

  TnDMPowerParam FDMFisco{"TkTaxDPListarLctoFisFisco"};
  TnClientDataSet cdsSaidas;  // the invoice lines of the period, each with the key of its posting
  TMapNota FNota = MapearFields<TMapNota>(cdsSaidas);
  TRetencoesISS FRetencoes;

 private:
  void CopiarLancamentos();
  TValoresNota ValoresDaNota(bool nova);
  void AnotarRetencao();
  void PreencherValores(const TValoresNota& valores, bool nova) const;
  void ImprimirDescricao();
  void MostrarDescricao(bool descricao) const;

  TConfigPrestados FPrestados;
  std::set<std::int64_t> FPostagensRetidas;  // those in FSaidasRetidas
  TStrings FListaDescricao;                  // of the invoice, wrapped to its column
  std::vector<TField> FChaveDocumento;       // the columns by which the invoices are ordered
  TnClientDataSet& cdsLancamentos = FDMFisco.FindComponent("nClientDataSet");
  TnClientDataSet& cdsSeq = FDMFisco.FindComponent("cdsSeq");  // posting keys of its lines
};
