// What follows the daily register.
#include "reports/service/RptBookServiceShort/book.h"
#include "reports/shared/columns.h"

namespace RptBookServiceShort {

// Prints the blocks behind the daily register, in the order in which ImprimirPeriodo calls them.
// The withheld lists read what FRetencoes loaded for the period, and the observations come through
// FObs; the other operations and the ISS statement run their own queries here and return early if
// these find nothing. Rows go out by setting report parameters and then printing a section, so a
// parameter keeps its last value until it is set again. Blocks hide the vertical line where it
// does not belong, and ImprimirPeriodo shows it again at the end.
constexpr int kDemonstrativo = 14, kFimDemonstrativo = 15, kTitulosRetidos = 18, kRetido = 19, kFimRetidos = 20, kTotalRetidos = 29,
              kFimTotalRetidos = 30, kTitulosOperacoes = 31, kOperacao = 32, kFimOperacoes = 33;

// One withheld list: the origin to ask FRetencoes for and the texts that differ between the two,
// so that ImprimirRetidos can print both.
struct TListaRetidos {
  TRetencoes::TOrigem Origem;
  const char *Titulo, *Pessoa, *Total;
};
// The order here is the order of printing.
constexpr TListaRetidos kListasRetidos[] = {
    {TRetencoes::TOrigem::Saidas, "NOTAS FISCAIS RETIDAS - SAÍDAS", "Tomador do Serviço", "Total das retenções de saídas"},
    {TRetencoes::TOrigem::Entradas, "NOTAS FISCAIS RETIDAS - ENTRADAS", "Prestador do Serviço", "Total das retenções de entradas"}};

// --- Withheld ISS ---

void TRptBookServiceShort::ImprimirRetencoes() {
  // Set by the first list that has documents, so that the page break and common heading come once,
  // and not at all if both lists are empty.
  bool titulo = false;
  for (const TListaRetidos& lista : kListasRetidos) {
    const std::vector<TDocumentoRetido> documentos = FRetencoes.Documentos(lista.Origem);
    if (documentos.empty()) continue;
    if (!std::exchange(titulo, true)) {
      FTitulos.Encerrar();
      MostrarLinhaVertical(false);
      RepEndOfPage(true);
      RepParam("pSubTitulo", PorEspacosEntreLetras("OBSERVAÇÕES"));
      RepPrintSection(kSubTitulo);
    }
    ImprimirRetidos(lista, documentos);
  }
}

// Expects at least one document; the caller skips empty lists.
void TRptBookServiceShort::ImprimirRetidos(const TListaRetidos& lista, const std::vector<TDocumentoRetido>& documentos) {
  // Has to precede IniciarBloco, which may print the column titles at once; the second list would
  // otherwise show the first one's caption.
  RepParam("CPessoa", lista.Pessoa);
  IniciarBloco(lista.Titulo, kTitulosRetidos);
  TValorRetido total;
  for (const TDocumentoRetido& documento : documentos) {
    QuebrarSeNaoCouber({{kMedida}}, kFimRetidos);
    MostrarValores(*this, {{"pNumeroNF", documento.Numero},
                           {"pEspecie", documento.Especie},
                           {"pSerie", documento.Serie},
                           {"pPessoa", documento.Pessoa},
                           {"pCNPJ", documento.CNPJ},
                           {"pMunicipio", documento.Municipio},
                           {"pUF", documento.UF},
                           {"pBaseISSQNRet", Dinheiro(documento.Retido.Base)},
                           {"pValorISSQNRet", Dinheiro(documento.Retido.Valor)}});
    RepPrintSection(kRetido);
    total.Base += documento.Retido.Base;
    total.Valor += documento.Retido.Valor;
  }
  ImprimirSeCouber(kFimRetidos);
  // The total reuses the amount parameters of the rows, so it is filled only after the last row is
  // out.
  RepParam("pTexto", lista.Total);
  RepParam("pBaseISSQNRet", Dinheiro(total.Base));
  RepParam("pValorISSQNRet", Dinheiro(total.Valor));
  RepPrintSection(kTotalRetidos);
  ImprimirSeCouber(kFimTotalRetidos);
}

// --- Further blocks ---

void TRptBookServiceShort::ImprimirOutrasOperacoes() {
  curOutraOperacao.Executar(Chave(FPeriodo.Apurado));
  // Leaves before IniciarBloco sets FImprimiu, so an empty result does not count as movement.
  if (curOutraOperacao.IsEmpty()) return;
  MostrarLinhaVertical(false);
  IniciarBloco("OUTRAS OPERAÇÕES", kTitulosOperacoes);
  // With 100,00 under 441, 50,00 under 443 and 30,00 under 445, all three rows are printed and the
  // total is 70,00.
  Currency total;
  for (; !curOutraOperacao.Eof(); curOutraOperacao.Next()) {
    const Currency valor = curOutraOperacao["VALOROUTRAOPERACAOFIS"].AsCurrency();
    const std::string observacao = curOutraOperacao["OBSERVOUTRAOPERACAOFIS"].AsString();
    RepParam("pData", curOutraOperacao["DATALCTOFIS"].AsString());
    RepParam("pTexto", curOutraOperacao["DESCROPERACAOFIS"].AsString() + (observacao.empty() ? "" : " - " + observacao));
    RepParam("pValor", Dinheiro(valor));
    RepPrintSection(kOperacao);
    // Debits up to 442, credits from 445 on; those between count for neither.
    const int codigo = curOutraOperacao["CODIGOOPERACAOFIS"].AsInteger();
    if (codigo <= 442) total += valor;
    if (codigo >= 445) total -= valor;
  }
  // The total goes through the section of the rows; without this it would carry the date of the
  // last one.
  RepParam("pData", "");
  RepParam("pTexto", "Total das Outras Operações");
  RepParam("pValor", Dinheiro(total));
  RepPrintSection(kOperacao);
  ImprimirSeCouber(kFimOperacoes);
}

void TRptBookServiceShort::ImprimirObservacoes() {
  FImprimiu = true;
  if (ModoGrafico()) Relatorio().LabelByName("etiTexto").SetAlignment(TAlignment::Left);
  MostrarLinhaVertical(false);
  FTitulos.Repetir({{kSubTitulo}});
  // Set before the room is checked, since a page turned there repeats the subtitle section with
  // this text.
  RepParam("pSubTitulo", PorEspacosEntreLetras("OBSERVAÇÕES"));
  QuebrarSeNaoCouber({{kTexto, 2}, {kFimCaixa}});
  ImprimirTexto("OUTRAS OBSERVAÇÕES", true);
  ImprimirSeCouber(kFimCaixa);
  FObs.Imprimir();
}

void TRptBookServiceShort::ImprimirDemonstrativoISS(const TDatasPeriodo& apuracao) {
  FDMDemo.SetEstab(FCodigoEmpresa, FCodigoEstab);
  FDMDemo.SetParam("pCompetenciaIni", apuracao.Inicial);
  FDMDemo.SetParam("pCompetenciaFim", apuracao.Final);
  FDMDemo.Executar();
  TnClientDataSet& cdsDados = FDMDemo.FindComponent("cdsDados");
  // No page is broken and FImprimiu stays as it was if the assessment has no statement.
  if (cdsDados.IsEmpty()) return;
  FImprimiu = true;
  // The amount is taken by position, as the last column, so a column appended to the dataset would
  // take its place. The three fields are fetched once and read the current record in the loop.
  const TField seq = cdsDados["Seq"], descricao = cdsDados["Descricao"], valor = cdsDados.Fields(cdsDados.FieldCount() - 1);
  const auto imprimir_titulo = [this](const std::string& titulo) {
    RepParam("pSubTitulo", titulo);
    RepPrintSection(kSubTitulo);
  };

  FTitulos.Encerrar();
  RepEndOfPage(true);
  MostrarLinhaVertical(false);
  imprimir_titulo(PorEspacosEntreLetras("ISS - DEMONSTRATIVO DA APURAÇÃO"));
  MostrarLinhaVertical(true);
  for (cdsDados.First(); !cdsDados.Eof(); cdsDados.Next()) {
    // A record without Seq is a group heading. Before any but the first, the box of the previous
    // group is closed: by the page break if heading and one row no longer fit, otherwise here.
    if (seq.IsNull()) {
      if (cdsDados.RecNo() > 1 && !QuebrarSeNaoCouber({{kFimDemonstrativo}, {kSubTitulo}, {kDemonstrativo}}, kFimDemonstrativo))
        ImprimirSeCouber(kFimDemonstrativo);
      imprimir_titulo(descricao.AsString());
      continue;
    }
    QuebrarSeNaoCouber({{kDemonstrativo}}, kFimDemonstrativo);
    RepParam("pTexto", Format("%.2d - %s", {seq.AsInteger(), descricao.AsString()}));
    // Zero and negative amounts are left blank.
    RepParam("pValor", valor.AsCurrency() > Currency() ? Dinheiro(valor.AsCurrency()) : "");
    RepPrintSection(kDemonstrativo);
  }
  ImprimirSeCouber(kFimDemonstrativo);
}

void TRptBookServiceShort::ImprimirPaginaPautada(const TPaginaPautada& pagina) {
  RepEndOfPage(true);
  MostrarLinhaVertical(false);
  FTitulos.Repetir({{kSubTitulo}});
  RepParam("pSubTitulo", PorEspacosEntreLetras(pagina.Titulo));
  RepPrintSection(pagina.SecaoTitulo);
  // Prints at least one row, then goes on while a line's height still fits, so the number of rows
  // follows from the page size.
  do RepPrintSection(pagina.SecaoLinha);
  while (Relatorio().CanPrintSection(kMedida));
  ImprimirSeCouber(kFimCaixa);
}

}  // namespace RptBookServiceShort
