// A legal book: for each selected establishment its periods, on numbered sheets, between an opening and a
// closing term, with the numbering stored when the user asks for it. A book gives its settings and prints
// its periods.
#pragma once

#include "reports/shared/booknumbering.h"
#include "reports/shared/crossedpage.h"
#include "reports/shared/titles.h"

// Which period begins a new book in the months that the register names for one.
enum class TNovoLivro {
  Nunca,
  NoMes,        // the first one that ends in such a month
  NoFimDoMes,   // the one that ends with its month
  NoUltimoMes,  // the one that ends with the report's last month
};

// A typical book gives the first three settings, and a few more where it is unlike the others. Those of one kind share the
// rest: their class completes what a book gives in one static function, as TLivroServico::DeServico does, and hands it on
// whole. From then on the settings stay as they are.
struct TConfigLivro {
  // --- Book and periods ---
  int TipoLivro = 0;  // in the book register
  TPaginaRiscada PaginaRiscada = {};
  std::vector<int> ImpostosApurados = {};                 // prints the closed periods of these taxes, its own one first; without any, calendar
  bool PeriodoUnico = false;                              // periods as the user chooses them in pTotalizacao, or the whole range as one
  const char* ImpostoDoAviso = "dos impostos estaduais";  // in the warning about days without a closed period
  bool AvisarDiasAnteriores = true;                       // also about those before the first closed period
  bool AvisarPorPeriodo = false;                          // a missing numbering is told for each period, not once
  bool NumeracaoSemPeriodos = false;                      // it is told too where no period has been closed
  bool PodeCancelar = false;                              // the user can break the print off; its numbering isn't stored then

  // --- Before the print: the question whether to store the numbering, and the check of the dates ---
  bool PerguntarNaNuvem = true;  // in a hosted installation too
  const char* Pergunta = "Deseja realmente atualizar a numeração dos livros e páginas no controle dos livros?";
  const char* AvisoCancelado = "A impressão foi cancelada pelo usuário.";
  bool DatasAntesDaPergunta = false;
  const char* ErroDatas = "A data inicial deve ser menor que a data final!";

  // --- Numbering ---
  bool CortarFim = false;  // a period ends with the establishment's activity
  TNovoLivro NovoLivro = TNovoLivro::NoMes;
  bool CompletarVerso = true;  // the empty back of a period's last sheet is crossed out

  // --- Terms ---
  const char* Termo = nullptr;       // the report module that prints them; by default the one of the layout
  bool TermoDaAtividade = true;      // they state the report's range as far as the establishment was active
  bool AssinaturasPorTermo = false;  // the form offers the signatures only where terms are printed

  // --- Layout and progress ---
  int ModoTexto = 144;                               // the host's text setting, made on each page of the text layout; 0 for none
  bool ProgressoPorEstab = true;                     // false: the book shows progress of its own, or none
  const char* RotuloPassagens = "etiDuasPassagens";  // the label that asks for two passes
  bool LimparPassagens = false;                      // it is empty on the pages
};

class TLivroFiscal : public TnrwBaseDll {
 public:
  void ImprimirInterno() override;
  void DoParamChange(TObject* sender, TnpqParamItem& item) override;

 protected:
  TLivroFiscal(TnrwReport& report, TConfigLivro config);

  struct TMapEstab {
    MAP_FIELDS(CodigoEmpresa, CodigoEstab, NomeEstab, NomeEmpresa, TipoInscr, InscrFederal, InscrEstad, InscrMunic, CodigoAtivMunic, SiglaEstado,
               CodigoMunic, DataInicioAtiv, DataEncerAtiv)
  };
  struct TPeriodo {
    TDatasPeriodo Apurado;  // as stored; data providers get these days
    TDatasPeriodo Livres;   // the same with the days around it that belong to no other period
    TDatasPeriodo Ativo;    // cut to the activity, at its beginning only the first one; the page header shows these
    TDateTime Registro;     // the date by which the register knows the period: its end
    bool Primeiro = false;  // of those that print
    bool Ultimo = false;
  };

  // What a book adds, in the order in which it is called.
  virtual void LerParametros() {}    // in each pass
  virtual void ValidarParametros();  // in the first one, not inside a composite book
  virtual void PrepararSelecao() {}  // in each pass, once the print is certain: rows can still be left out
  // A book in parts prints one of all companies before the next, and closes behind the last.
  virtual std::vector<int> Partes() const { return {1}; }
  // The establishment that keeps the book; the further rows of one add nothing.
  virtual int EstabDoLivro() const { return FEstab.CodigoEstab.AsInteger(); }
  virtual TnClientDataSet& CarregarPeriodos();  // rows of DataInicial and DataFinal
  virtual void IniciarEstab() {}
  // Whether the period in FPeriodo prints although the establishment was active on none of its days. One that was closed
  // does; a calendar month only if the book has anything to show in it.
  virtual bool ImprimeInativo() { return true; }
  virtual int TipoLivro() const { return FConfig.TipoLivro; }
  virtual void DefinirLivro(TNumeracaoLivro::TLivro& /*livro*/) const {}  // where its numbers or terms say something else
  virtual bool IniciarPeriodo() { return true; }                          // false leaves the period out
  virtual void ImprimirPeriodo() = 0;
  virtual void ImprimirCabecalho() {}                           // above the page header, where it leaves the head of the page to the book
  virtual void ImprimirTitulos() { FTitulos.IniciarPagina(); }  // under the page header
  virtual void FinalizarEstab() {}                              // behind the last period, before the book closes
  virtual void AvisarNumeracao();                               // tells that the register doesn't know the book
  virtual void GravarNumeracao() { FNumeracao->Gravar(); }      // at the end of a whole print that is to store it

  // Crosses out a period without movement, or the reserved back of a sheet. A book that prints other titles
  // or shapes meanwhile overrides it.
  virtual void ImprimirPeriodoSemMovimentacao(bool reservado = false) {
    const TPaginaRiscada pagina = PaginaRiscada(reservado);
    ImprimirPaginaRiscada(*this, pagina, reservado ? pagina.Verso : kSemMovimento);
  }
  // That page, where it depends on the layout or on what else stands on it.
  virtual TPaginaRiscada PaginaRiscada(bool /*reservado*/) const { return FConfig.PaginaRiscada; }
  // The report module that prints the terms.
  virtual std::string ModuloTermo() const;
  // The days of a range on which the establishment was active; without any, it ends before it begins.
  TDatasPeriodo CortarNaAtividade(const TDatasPeriodo& faixa) const;
  // By what a book of two taxes reads its assessment: the periods in FPeriodo that were closed for its own tax, or for the
  // other one where only that was closed.
  std::vector<TDatasPeriodo> Apuracoes() const;
  // What most queries ask for: company, establishment, first and last day.
  std::vector<Variant> Chave(const TDatasPeriodo& dias) const { return {FCodigoEmpresa, FCodigoEstab, dias.Inicial, dias.Final}; }
  // The next page is the front of a sheet, where only these are numbered.
  void ComecarFolha() { FNumeracao->ComecarFolha(); }
  // Name and registrations of the establishment, for the page header.
  void AtribuirDadosEstab() const;
  // These, and the line of the company.
  void AtribuirCabecalho() const;
  // A warning that begins with the company and establishment, shown once. One that tells of the stored numbering is left out
  // where a cancellation leaves that unstored.
  void Avisar(const std::string& texto, bool da_gravacao = false);
  // The same for days without a closed assessment, unless they were among those told before.
  void AvisarNaoApurado(const TDatasPeriodo& dias);

  const TConfigLivro FConfig;
  TDateTime FDataInicial, FDataFinal;
  bool FAtualizarControleLivro = false;
  bool FRelatorioComposto = false;
  TMapEstab FEstab;
  int FCodigoEmpresa = 0, FCodigoEstab = 0;
  int FParte = 1;
  TPeriodo FPeriodo{};
  TTitulosRepetidos FTitulos{*this};  // of the block in progress

 private:
  void IniciarImpressao();
  bool TomarMarcaComposto() const;
  bool ConfirmarImpressao();
  bool ConfirmarAtualizacao() const;
  // Whether lines are missing, so that the print numbers no sheets in the register.
  bool Interrompido() const;
  void MostrarAvisosAdiados();
  void ImprimirParte();
  void ImprimirEstab();
  using TPeriodos = std::vector<TPeriodo>;
  TPeriodos LerPeriodos();
  void EscolherPeriodos(TPeriodos& periodos);
  void IniciarLivro(const TPeriodos& periodos);
  bool ComecaLivro(TDateTime periodo_anterior, TDateTime periodo_final);
  void ImprimirPeriodos(const TPeriodos& periodos);
  void FinalizarPeriodo(const TPeriodo* proximo);

  TScopedEvent<TnrwReport::TEvent> FAntesDoRelatorio;
  std::optional<TNumeracaoLivro> FNumeracao;  // made in the first pass, kept for the drawing pass
  bool FCancelado = false;
  struct TAviso {
    std::string Texto;
    bool DaGravacao;
  };
  std::vector<TAviso> FAvisosAdiados;  // until the print has ended, where it can still be cancelled
  TDatasPeriodo FNaoApurado{};         // the last days told of the establishment
  TConsulta cdsApurados;
  TnClientDataSet cdsPeriodo;
};
