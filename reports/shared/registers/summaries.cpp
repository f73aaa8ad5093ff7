/*
 * Prints totals as lines of a summary, one for each code and tax. Both summaries sort the dataset
 * by code and tax, let SomarGrupo fold the rows of each group and move the cursor on, print the
 * group and add it to running totals. Those totals print after their groups, and FecharQuadro ends
 * the box. The line values travel as report parameters, which must be set before the section
 * prints.
 */
#include "reports/shared/registers/summaries.h"

#include "reports/shared/books/fitting.h"

TGrupoImposto SomarGrupo(TnClientDataSet& totais, const char* coluna) {
  const TField codigo = totais[coluna], imposto = totais["TipoImposto"], contabil = totais["ValorContabil"], base = totais["BaseImposto"],
               valor = totais["ValorImposto"], isentas = totais["IsentasImposto"], outras = totais["OutrasImposto"];
  // The totals by state and those by CFOP name this column differently, and not every run has it.
  const TField exc_adic = totais.FindField(SameText(coluna, "CodigoCFOP") ? "VlrExAdicional" : "ExVlrAdicional");
  TGrupoImposto grupo{codigo.AsString(), imposto.AsInteger(), {}};
  // The code and tax were copied into grupo because the fields follow the cursor. ICMS rows of 100
  // and 50 for one state, then an IPI row of 10, return 150 and leave the cursor on the IPI row.
  // The rows must be sorted by both keys, or a group would come back in pieces.
  for (; !totais.Eof() && codigo.AsString() == grupo.Codigo && imposto.AsInteger() == grupo.Imposto; totais.Next())
    grupo.Total +=
        {contabil.AsCurrency(), base.AsCurrency(), valor.AsCurrency(), isentas.AsCurrency(), outras.AsCurrency(), exc_adic.AsCurrency()};
  return grupo;
}

std::string BuscarNome(TnClientDataSet& nomes, const char* chave, const char* coluna, const std::string& codigo) {
  // FindKey searches by the current index, so the names stay sorted by this key and their cursor
  // moves.
  nomes.SetIndexFieldNames(chave);
  return nomes.FindKey({codigo}) ? nomes[coluna].AsString() : " ";
}

void TResumos::ImprimirPorEstado(TnClientDataSet& totais, TnClientDataSet& estados) const {
  // The states print while this argument is evaluated, and so before the total line.
  ImprimirTotal(TituloPeriodo(), ImprimirEstados(totais, estados));
  FecharQuadro();
}

TTotais TResumos::ImprimirEstados(TnClientDataSet& totais, TnClientDataSet& estados, const std::string& classe) const {
  totais.SetIndexFieldNames("SiglaEstado;TipoImposto");
  TTotais soma;
  for (totais.First(); !totais.Eof();) {
    auto [estado, imposto, total] = SomarGrupo(totais, "SiglaEstado");
    if (imposto == kICMS) {
      // The detail works on the total before it is printed and summed, so that the lines and their
      // sum agree. Only ICMS passes through it.
      detalhe_.Descontar(total, classe + estado);
      SepararEstado();
      ImprimirLinha(imposto, total, estado, BuscarNome(estados, "SiglaEstado", "NomeEstado", estado));
    } else {
      ImprimirLinha(imposto, total);
    }
    soma.Do(imposto) += total;
  }
  return soma;
}

void TResumos::ImprimirPorCFOP(TnClientDataSet& totais, TnClientDataSet& cfops) const {
  totais.SetIndexFieldNames("CodigoCFOP;TipoImposto");
  const TField proximo = totais["CodigoCFOP"];
  TTotais periodo, subtotal;
  for (totais.First(); !totais.Eof();) {
    auto [cfop, imposto, total] = SomarGrupo(totais, "CodigoCFOP");
    if (imposto == kICMS) {
      detalhe_.Descontar(total, cfop);
      ImprimirLinha(imposto, total, FormatarCFOP(cfop), BuscarNome(cfops, "CodigoCFOP", "DescrCFOP", cfop));
    } else {
      ImprimirLinha(imposto, total);
    }
    subtotal.Do(imposto) += total;
    periodo.Do(imposto) += total;
    // The cursor already stands on the next group, so proximo tells what follows. After 1102, a
    // row of 1556 or the IPI of 1102 goes on with the same subtotal, while 2102 closes it. At the
    // end of the rows the last subtotal closes too, before the total of the period.
    if (!totais.Eof() && Copy(proximo.AsString(), 1, 1) == Copy(cfop, 1, 1)) continue;
    // A CFOP that tells no origin has no subtotal.
    if (OrigemDoCFOP(cfop) != TOrigem::Nenhuma && subtotal.ICMS.TemValor()) {
      ImprimirTotal(TituloSubtotal(cfop), subtotal);
      ImprimirEspaco();
    }
    subtotal = {};
  }
  ImprimirTotal(TituloPeriodo(), periodo);
  FecharQuadro();
}

// The origin is the index into the titles, so their order must be that of TOrigem. Callers rule
// out Nenhuma first.
std::string TResumos::TituloSubtotal(const std::string& cfop) const {
  constexpr const char* kSubtotais[] = {"*** Subtotal no Estado", "*** Subtotal nos Outros Estados", "*** Subtotal Exterior"};
  return kSubtotais[static_cast<int>(OrigemDoCFOP(cfop))];
}

// A group without ICMS has no total.
void TResumos::ImprimirTotal(const std::string& titulo, const TTotais& totais) const {
  if (!totais.ICMS.TemValor()) return;
  ImprimirEspaco();
  ImprimirLinha(kICMS, totais.ICMS, " ", titulo);
  if (totais.IPI.TemValor()) ImprimirLinha(kIPI, totais.IPI);
  if (totais.SubTribut.TemValor()) ImprimirLinha(kSubTribut, totais.SubTribut);
}

void TResumos::ImprimirLinha(int imposto, const TTotalImposto& total, const std::string& codigo, const std::string& descricao) const {
  const auto texto = [this](Currency valor) { return TextoValor(valor, "0,00", colunas_.MaiorComPontos); };
  // Without SubTributCompleta, a substitution tax line leaves these columns empty whatever the
  // amount, while its base and tax are still written.
  const auto sem_substituicao = [&](Currency valor) { return imposto == kSubTribut && !colunas_.SubTributCompleta ? "" : texto(valor); };
  if (nomear_imposto_) livro_.RepParam("pImposto", NomeDoImposto(imposto));
  livro_.RepParam("pCod", codigo);
  livro_.RepParam("pDescricao", descricao);
  livro_.RepParam("pTotalVlrContabil", imposto == kICMS ? texto(total.ValorContabil) : " ");
  livro_.RepParam("pTotalBsCalculo", texto(total.BaseCalculo));
  livro_.RepParam("pTotalVlrImposto", texto(total.ValorImposto));
  livro_.RepParam("pTotalIsentas", sem_substituicao(total.Isentas));
  livro_.RepParam("pTotalOutras", sem_substituicao(total.Outras));
  if (colunas_.Excluidos) livro_.RepParam("pTotalVlrExc", sem_substituicao(total.ValorExcAdic));
  ImprimirLinha();
}

void TResumos::ImprimirLinha() const {
  if (livro_.ModoGrafico()) QuebrarSeNaoCouber(livro_.Relatorio(), {{kMedida}}, kFim);
  livro_.RepPrintSection(kLinha);
}

// A blank line inside the box: its rule without the line.
void TResumos::ImprimirEspaco() const {
  if (!livro_.ModoGrafico() || !livro_.Relatorio().CanPrintSection(kMedida)) return;
  TnpqLabel linha = livro_.Relatorio().ShapeByName("LinhaHTotal");
  // The closing rule of the box is this same section, so the shape must be visible again
  // afterwards.
  linha.SetVisible(false);
  livro_.RepPrintSection(kFim);
  linha.SetVisible(true);
}

void TResumos::FecharQuadro() const {
  if (livro_.ModoGrafico()) ImprimirSeCouber(livro_.Relatorio(), kFim);
}
