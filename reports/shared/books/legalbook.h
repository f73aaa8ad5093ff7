// A legal book: for each selected establishment its periods, on numbered sheets, between an opening and a
// closing term, with the numbering stored when the user asks for it. A book gives its settings and prints
// its periods.
#pragma once

#include "reports/shared/books/booknumbering.h"
#include "reports/shared/books/crossedpage.h"

struct TConfigLivro {
  int TipoLivro;
  TPaginaRiscada PaginaRiscada;

  // The closed assessment periods that the book prints: taxes of PERIODOAPURADOFIS. A book that prints
  // calendar periods overrides CarregarPeriodos instead.
  std::vector<int> ImpostosApurados = {};
  // How the warning about days without a closed period names the tax: "impostos estaduais".
  const char* ImpostoDoAviso = "dos impostos estaduais";
  bool AvisarDiasAnteriores = true;  // also before the first closed period
  bool AvisarPorPeriodo = false;     // a missing numbering is told for each period, not once

  bool PerguntarNaNuvem = true;      // the numbering question is asked in a hosted installation too
  bool DatasAntesDaPergunta = false;
  const char* ErroDatas = "A data inicial deve ser menor que a data final!";

  bool CortarFim = false;            // a period ends with the establishment's activity
  bool LivroPorMes = true;           // the register can name months that begin a new book, and backs are filled
  bool ModoTexto = true;             // the text layout makes the host's text setting on each page
  bool TermoPaisagem = false;        // there are terms in landscape too
  bool AssinaturasPorTermo = false;  // the form offers the signatures only where terms are printed
  bool ProgressoPorEstab = true;     // false: the book shows progress of its own, or none
};

class TLivroFiscal : public TnrwBaseDll {
 public:
  void ImprimirInterno() override;
  void DoParamChange(TObject* sender, TnpqParamItem& item) override;

 protected:
  TLivroFiscal(TnrwReport& report, TConfigLivro config);

  struct TMapEstab {
    MAP_FIELDS(CodigoEmpresa, CodigoEstab, NomeEstab, NomeEmpresa, TipoInscr, InscrFederal, InscrEstad, InscrMunic, CodigoAtivMunic,
               SiglaEstado, CodigoMunic, DataInicioAtiv, DataEncerAtiv)
  };
  struct TPeriodo {
    TDateTime DataInicial, DataFinal;  // as stored; data providers get these
    TDateTime Inicio, Fim;             // cut to the establishment's activity; the page header shows these
    bool Primeiro;
  };

  // What a book adds, in the order in which it is called.
  virtual int TipoLivro() const { return FConfig.TipoLivro; }
  virtual void LerParametros() {}      // in each pass
  virtual void ValidarParametros();    // in the first one, not inside a composite book
  virtual TnClientDataSet& CarregarPeriodos();  // rows of DataInicial and DataFinal
  virtual void IniciarEstab() {}
  virtual bool IniciarPeriodo() { return true; }  // false leaves the period out
  virtual void ImprimirPeriodo() = 0;
  virtual void FinalizarEstab() {}     // behind the last period, before the book closes
  virtual void ImprimirTitulos() {}    // under the page header: the titles of the block in progress

  // Crosses out a period without movement, or the reserved back of a sheet. A book that prints other titles
  // or shapes meanwhile overrides it.
  virtual void ImprimirPeriodoSemMovimentacao(bool reservado = false) {
    ImprimirPaginaRiscada(*this, FConfig.PaginaRiscada, reservado ? kEmBranco : kSemMovimento);
  }
  // Name and registrations of the establishment, for the page header.
  void AtribuirDadosEstab() const;
  // A warning that begins with the company and establishment, shown once.
  void Avisar(const std::string& texto) const;

  TConfigLivro FConfig;
  TDateTime FDataInicial, FDataFinal;
  bool FAtualizarControleLivro = false;
  bool FRelatorioComposto = false;
  TMapEstab FEstab;
  int FCodigoEmpresa = 0, FCodigoEstab = 0;
  TPeriodo FPeriodo{};

 private:
  void IniciarImpressao();
  bool TomarMarcaComposto() const;
  bool ConfirmarImpressao();
  bool ConfirmarAtualizacao() const;
  std::string ModuloTermo() const;
  void ImprimirEstab();
  void ImprimirPeriodos(TnClientDataSet& periodos);
  void FinalizarPeriodo(const TnClientDataSet& periodos);
  void AvisarNaoApurado(TDateTime de, TDateTime ate) const;
  void AvisarNumeracao() const;

  TScopedEvent<TnrwReport::TEvent> FAntesDoRelatorio;
  std::optional<TNumeracaoLivro> FNumeracao;  // made in the first pass, kept for the drawing pass
  bool FCancelado = false;
  TConsulta cdsPeriodo;
};
