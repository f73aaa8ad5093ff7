// The request by which a company has its fiscal books authenticated: who asks, the books and sheets that were printed
// in a period, the fee, and the accountant who answers for it.
#include "platform/apphelpers/amountwords.h"
#include "platform/platform.h"
#include "reports/assets/booktitles.h"

namespace RptRequestBooksCommercial {

constexpr int kDestinatario = 8, kTitulos = 9, kLivro = 10, kTotal = 11, kContador = 12, kLinhaTexto = 13, kFimTexto = 14;

constexpr const char* kLivros[] = {
    "Livro Registro Entradas",
    "Livro Registro Saídas",
    "Livro Registro Serviços",
    "Livro Registro da Produção e Estoque",
    "Livro Apuração do IPI",
    "Livro Apuração do ICMS",
    "Livro Resumo de Cupons Fiscais",
    "Livro Apuração do ICMS Simplificado",
    "Livro Registro Serviços Simplificado",
    "Livro Registro Entradas e Saídas",
};

std::string NomeDoLivro(int tipo) {
  const std::string nome = TextoPorNumero(kLivros, tipo);
  return nome.empty() ? TituloDoLivro(tipo) : nome;
}

// Where the company is registered.
struct TOrgao {
  const char *Nome, *Registrada, *Apresenta;
};
constexpr TOrgao kOrgaos[] = {{"Órgão de Registro", ", registrada no ", ", apresenta ao "},  // not told
                              {"Junta Comercial", ", registrada na ", ", apresenta à "},
                              {"Cartório", ", registrado no ", ", apresenta ao "},
                              {"OAB", ", registrada na ", ", apresenta à "}};
constexpr const char* kInscricoes[] = {"inscrição federal", "CPF", "CNPJ", "CNO"};

// The entry of a table of codes from 1; the first one for other codes.
template <class T, std::size_t N>
const T& PorCodigo(const T (&tabela)[N], const TField& codigo) {
  const int indice = codigo.AsInteger();
  return tabela[indice > 0 && indice < static_cast<int>(N) ? indice : 0];
}

class TRptRequestBooksCommercial : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.1.32.0]"; }
  void ImprimirInterno() override;

 private:
  // The books and sheets of a kind, and the last sheet that has been counted.
  struct TContagem {
    int Livros = 0, Folhas = 0;
    int UltimoLivro = 0, UltimaFolha = 0;
  };

  void PrepararConsulta();
  void ImprimirRequerimento();
  std::string TextoDoPedido() const;
  int ImprimirLivros();
  void ContarPeriodo(TContagem& contagem) const;
  void ImprimirTotal(int livros) const;
  void ImprimirContador() const;
  void ImprimirQuebrado(const std::string& texto) const;
  void LimparValores() const { RepParams({"pTexto", "R1", "R2", "R3", "R4"}); }

  int FLimiteFolhas = 0;  // of a book
  TConsulta curLivros;
  TConsulta curContador{
      "select C.NOMECONT, C.DDDFONE, C.NUMEROFONE, C.EMAIL, C.SIGLAESTADO, M.NOMEMUNIC from CFGESTABFIS CFG"
      " join CONTADOR C on CFG.CONTADORRESPFISCAL = C.CODIGOCONT"
      " left join MUNICIPIO M on C.SIGLAESTADO = M.SIGLAESTADO and C.CODIGOMUNIC = M.CODIGOMUNIC"
      " where CFG.CODIGOEMPRESA = :pCodigoEmpresa and CFG.CODIGOESTAB = :pCodigoEstab"};
};

void TRptRequestBooksCommercial::ImprimirInterno() {
  TnClientDataSet& selecao = DataSetSelecao();
  if (selecao.IsEmpty()) return;
  PrepararConsulta();
  const TField empresa = selecao["CODIGOEMPRESA"], estab = selecao["CODIGOESTAB"];
  std::array<int, 2> anterior{};
  for (selecao.First(); !selecao.Eof(); selecao.Next()) {
    curLivros.Executar({empresa.Value(), estab.Value(), RepParamDate("pDataIniApur"), RepParamDate("pDataFimApur")});
    if (!curLivros.IsEmpty()) {
      const std::array atual{empresa.AsInteger(), estab.AsInteger()};
      if (atual != anterior) RepEndOfPage(true);
      anterior = atual;
      ImprimirRequerimento();
    }
    Relatorio().CSLShowProgress(selecao);
  }
}

// The periods of a book in the order of its sheets, so that each goes on where the one before ended. Annexes have a
// numbering of their own and aren't books.
void TRptRequestBooksCommercial::PrepararConsulta() {
  curLivros.SetSQL(
      "select CL.TIPOLIVRO, CLP.NUMLIVROINICIAL, CLP.NUMLIVROFINAL, CLP.NUMPAGINAINICIAL, CLP.NUMPAGINAFINAL from CONTROLELIVRO CL"
      " join CONTROLELIVROPERIODO CLP on CL.CODIGOEMPRESA = CLP.CODIGOEMPRESA and CL.CODIGOESTAB = CLP.CODIGOESTAB and CL.TIPOLIVRO = CLP.TIPOLIVRO"
      " and CLP.ANEXO = 0 where CL.CODIGOEMPRESA = :pCodigoEmpresa and CL.CODIGOESTAB = :pCodigoEstab"
      " and CLP.DATAPERIODO between :pDataIni and :pDataFim" +
      FilterInterval("CL.TIPOLIVRO", Trim(RepParam("pTipoControleLivro")), TInclusion::Codes) +
      " order by CL.TIPOLIVRO, CLP.NUMLIVROINICIAL, CLP.NUMLIVROFINAL, CLP.NUMPAGINAINICIAL");
}

void TRptRequestBooksCommercial::ImprimirRequerimento() {
  constexpr int kLimitePadrao = 500;
  const TnClientDataSet& selecao = DataSetSelecao();
  const int limite = PegarValorCampo("CFGEMPRESAGEM", "LIMITEFOLHALIVRO", CondicaoSQL(selecao["CODIGOEMPRESA"])).AsInteger();
  FLimiteFolhas = limite > 0 ? limite : kLimitePadrao;
  curContador.Executar({selecao["CODIGOEMPRESA"].Value(), selecao["CODIGOESTAB"].Value()});

  const std::string pedido = TextoDoPedido();
  RepParam("R1", UpperCase(selecao["NOMEESTADO"].AsString()));
  RepParam("pTexto", ModoGrafico() ? "" : pedido);
  ImprimirComSeguinte(kDestinatario);
  if (ModoGrafico()) ImprimirQuebrado(pedido);
  LimparValores();
  ImprimirComSeguinte(kTitulos);
  ImprimirTotal(ImprimirLivros());
  ImprimirContador();
}

std::string TRptRequestBooksCommercial::TextoDoPedido() const {
  const TnClientDataSet& estab = DataSetSelecao();
  const auto maiusculas = [&](const char* coluna) { return UpperCase(estab[coluna].AsString()); };
  const TOrgao& orgao = PorCodigo(kOrgaos, estab["TIPOREGIST"]);
  const std::string nome_orgao = UpperCase(orgao.Nome), numero = estab["NUMENDERESTAB"].AsString();
  return maiusculas("NOMEEMPRESA") + " estabelecida à rua " + maiusculas("ENDERECOESTAB") + " nº " + (numero == "0" ? "" : numero) +
         " na cidade de " + maiusculas("NOMEMUNIC") + orgao.Registrada + nome_orgao + " do Estado sob nº " + estab["NUMEROREGIST"].AsString() +
         ", em data de " + estab["DATAREGIST"].AsString() + ", no " + PorCodigo(kInscricoes, estab["TIPOINSCR"]) + " sob nº " +
         FormatarInscrFederal(estab["TIPOINSCR"], estab["INSCRFEDERAL"]) + " e na Fazenda Estadual sob nº " + estab["INSCRESTAD"].AsString() +
         orgao.Apresenta + nome_orgao + " DO ESTADO para autenticação, os livros abaixo relacionados:";
}

// --- The books ---

// One line for each kind of book, and blank ones up to what the user wants. Returns the number of books.
int TRptRequestBooksCommercial::ImprimirLivros() {
  constexpr int kLinhasPadrao = 15;
  const TField tipo = curLivros["TIPOLIVRO"];
  int livros = 0, linhas = 0;
  while (!curLivros.Eof()) {
    const int tipo_atual = tipo.AsInteger();
    TContagem contagem;
    for (; !curLivros.Eof() && tipo.AsInteger() == tipo_atual; curLivros.Next()) ContarPeriodo(contagem);
    RepParam("R1", contagem.Livros);
    RepParam("R2", NomeDoLivro(tipo_atual));
    RepParam("R3", contagem.Folhas);
    RepPrintSection(kLivro);
    livros += contagem.Livros;
    ++linhas;
  }
  LimparValores();
  for (const int minimo = RepParamInteger("PQtdLivrosRel", kLinhasPadrao); linhas < minimo; ++linhas) RepPrintSection(kLivro);
  return livros;
}

// Adds the books and sheets of the current period. It can go on in the book where the one before ended, also on the same
// sheet, which counts once. Of the first of several books the sheets behind the one on which the period begins count.
void TRptRequestBooksCommercial::ContarPeriodo(TContagem& contagem) const {
  const int primeiro = curLivros["NUMLIVROINICIAL"].AsInteger(), ultimo = curLivros["NUMLIVROFINAL"].AsInteger();
  const int pagina_inicial = curLivros["NUMPAGINAINICIAL"].AsInteger(), pagina_final = curLivros["NUMPAGINAFINAL"].AsInteger();
  if (ultimo < primeiro) return;
  const bool continua = primeiro == contagem.UltimoLivro;
  const int contadas = continua ? std::max(pagina_inicial - 1, contagem.UltimaFolha) : pagina_inicial - 1;
  contagem.Livros += ultimo - primeiro + (continua ? 0 : 1);
  contagem.Folhas += ultimo == primeiro ? std::max(pagina_final - contadas, 0) : (ultimo - primeiro) * FLimiteFolhas + pagina_final - pagina_inicial;
  contagem.UltimaFolha = ultimo == contagem.UltimoLivro ? std::max(pagina_final, contagem.UltimaFolha) : pagina_final;
  contagem.UltimoLivro = ultimo;
}

// On the page on which the accountant signs.
void TRptRequestBooksCommercial::ImprimirTotal(int livros) const {
  const double taxa = livros * StrToFloatDef(RepParam("pValorAutenticação"), 0);
  const std::string texto = "TOTAL A RECOLHER PELA AUTENTICAÇÃO DOS LIVROS ACIMA: R$ " + Dinheiro(taxa) + "  ( " + ValorPorExtenso(taxa) + " )";
  RepParam("pTexto", ModoGrafico() ? "" : texto);
  ImprimirComSeguinte(kTotal);
  if (ModoGrafico()) {
    ImprimirQuebrado(texto);
    ImprimirComSeguinte(kFimTexto);
  }
  LimparValores();
}

// --- The accountant ---

void TRptRequestBooksCommercial::ImprimirContador() const {
  const TDateTime data = RepParamDate("pDataReq");
  RepParam("R1", curContador["NOMECONT"].AsString());
  RepParam("R2", FormatarDddFone(curContador["DDDFONE"].AsString(), curContador["NUMEROFONE"].AsString()));
  RepParam("R3", curContador["EMAIL"].AsString());
  RepParam("R4", curContador["NOMEMUNIC"].AsString() + " - " + curContador["SIGLAESTADO"].AsString() + ", " + (data ? DateToStr(data) : ""));
  RepPrintSection(kContador);
  LimparValores();
}

void TRptRequestBooksCommercial::ImprimirQuebrado(const std::string& texto) const {
  for (const std::string& linha : TnrwReport::WrapText({texto}, Relatorio().LabelByName("EtqTexto"))) {
    RepParam("R1", linha);
    ImprimirComSeguinte(kLinhaTexto);
  }
}

ReportClass<TRptRequestBooksCommercial> FClassDll;

}  // namespace RptRequestBooksCommercial
