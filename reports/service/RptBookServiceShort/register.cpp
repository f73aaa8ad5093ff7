// The daily register of a rate, and the assessment of the month.
#include "reports/service/RptBookServiceShort/book.h"

namespace RptBookServiceShort {

// Prints a register for each rate of the period, followed by its assessment. ImprimirServicos gets
// the rates from FServicos; ImprimirAliquota prints and sums the days and hands the sums to
// ImprimirApuracao. That one mixes two scopes: the sums belong to the rate, while the regime, the
// assessed amount, the due date and the ISS withheld on entries belong to the period and repeat
// under each rate. IniciarPeriodo must have run first, and FApuracoes must not be empty, since its
// first and last elements are read unchecked.
constexpr int kDia = 10, kFimDias = 11, kApuracao = 25, kAssinaturas = 27, kDadosAssinaturas = 28;

void TRptBookServiceShort::ImprimirServicos() {
  // Without services, the assessment tells what was withheld from entries if no list does.
  const bool entradas = FRetencoes.TotalDasEntradas() != Currency();
  // If there are no documents but 50,00 was withheld on entries, the assessment is printed while
  // FListarRetencao is off; with it on, the list shows the amount and nothing is printed here.
  if (!FServicos.TemDocumentos() && (!entradas || FListarRetencao)) return;
  FImprimiu = true;
  const std::vector<TAliquota> aliquotas = FServicos.PorAliquota(FRetencoes);
  // Reached with documents that have no tax lines, or with withheld entries alone. The assessment
  // is printed with zero sums; the page for no movement precedes it only if there are neither
  // entries nor observations.
  if (aliquotas.empty()) {
    FTitulos.Encerrar();
    if (!entradas && !FTemObservacoes) ImprimirPeriodoSemMovimentacao();
    ImprimirApuracao({});
  }
  for (const TAliquota& aliquota : aliquotas) ImprimirAliquota(aliquota);
}

// A register of the whole period, on pages of its own.
void TRptBookServiceShort::ImprimirAliquota(const TAliquota& aliquota) {
  FTitulos.Repetir({{kTitulosDia}});
  // Set before the first row, because a page break inside the register repeats the titles that
  // show it.
  RepParam("etiAliq", "Alíquota: " + Dinheiro(aliquota.Aliquota) + " %");
  TSoma soma;
  // TServicos makes an entry for every day of the period, so days without invoices get a line too.
  for (const auto& [data, dia] : aliquota.Dias) {
    ImprimirDia(data, dia);
    soma.Bruto += dia.Bruto;
    soma.Deducao += dia.Abatimentos();
    soma.Liquido += dia.Liquido();
    soma.ImpostoProprio += dia.ImpostoProprio;
  }

  QuebrarSeNaoCouber({{kDia}}, kFimDias);
  // The total is printed with the section of the days, the asterisks standing in place of the day
  // number.
  RepParam("pDia", "**");
  RepParam("pNotas", "TOTAL DO PERÍODO");
  RepParam("pDeducaoFat", Dinheiro(soma.Bruto));
  RepParam("pDeducaoISSQN", Dinheiro(soma.Deducao));
  RepParam("pLiquidoTrib", Dinheiro(soma.Liquido));
  RepPrintSection(kDia);
  ImprimirSeCouber(kFimDias);

  // PorAliquota gives the list of cancelled numbers to the first rate only, so it appears once in
  // a period.
  if (!aliquota.Canceladas.empty()) {
    const std::string canceladas = "Notas Canceladas: " + TextoNumeros(aliquota.Canceladas);
    for (const std::string& linha : TnrwReport::WrapText({canceladas}, Relatorio().LabelByName("etiTexto"))) ImprimirTexto(linha);
    ImprimirSeCouber(kFimCaixa);
  }
  ImprimirApuracao(soma);
  RepEndOfPage(true);
}

// The documents of a day take as many lines as they need, which stay together; the last one has the amounts.
void TRptBookServiceShort::ImprimirDia(TDateTime data, const TDia& dia) {
  // The blank stands in for a day without numbers, so that there is a line to carry its amounts.
  const TStrings linhas = TnrwReport::WrapText({dia.Notas.empty() ? " " : TextoNumeros(dia.Notas)}, Relatorio().LabelByName("etiNotas"));
  for (const std::string& linha : linhas) {
    // Compares addresses, not texts, so lines with equal contents are still told apart.
    const bool primeira = &linha == &linhas.front(), ultima = &linha == &linhas.back();
    // Only the first line asks for the room of the whole day: with three lines it needs two day
    // sections and one line's height, the later ones just a line's height. A break thus comes
    // before the day, not within it.
    QuebrarSeNaoCouber({{kDia, primeira ? static_cast<int>(linhas.size()) - 1 : 0}, {kMedida}}, kFimDias);
    RepParam("pDia", primeira ? IntToStr(DayOf(data)) : "");
    RepParam("pNotas", linha);
    // Clears what the assessment of the previous rate left in this parameter.
    RepParam("pTotal", " ");
    RepParam("pDeducaoFat", ultima ? Dinheiro(dia.Bruto) : "");
    RepParam("pDeducaoISSQN", ultima ? Dinheiro(dia.Deducao()) : "");
    RepParam("pLiquidoTrib", ultima ? Dinheiro(dia.Liquido()) : "");
    RepPrintSection(kDia);
  }
}

// --- Assessment of the month ---

void TRptBookServiceShort::ImprimirApuracao(const TSoma& soma) {
  // Under the estimate regime the assessed amount fills B and C, and A has no figures. Otherwise A
  // shows the net sum and the rate's own tax, B stays blank and C takes that same tax.
  const bool estimativa = EhRegimeEstimativa();
  const std::string apurado = PegarValorApurado(), proprio = Dinheiro(soma.ImpostoProprio);
  const std::string liquido = "A) Soma mensal do líquido tributável em R$ ";
  if (estimativa) ImprimirLinhaApuracao(liquido);
  else ImprimirLinhaApuracao(liquido + Dinheiro(soma.Liquido), apurado.empty() ? "0,00" : proprio);
  ImprimirLinhaApuracao("B) Estimativa Fiscal", estimativa ? apurado : "");
  const std::string recolhido = "C) Total Recolhido do mês em ";
  // The due date is looked up only when paid tax is to be considered; otherwise the line ends
  // after its label.
  if (FConsiderarImpostoPago) ImprimirLinhaApuracao(recolhido + PegarDataVencimento(), estimativa ? apurado : proprio);
  else ImprimirLinhaApuracao(recolhido);
  ImprimirLinhaApuracao("D) Total Recolhido em                     p/ intimação ou ato de infração nr.");
  ImprimirLinhaEmBranco();
  // No page has signatures alone.
  if (TemAssinaturas()) QuebrarSeNaoCouber({{kApuracao}, {kAssinaturas}, {kDadosAssinaturas}}, kFimCaixa);
  ImprimirLinhaApuracao("Imposto recolhido por substituição tributária: ", Dinheiro(FRetencoes.TotalDasEntradas()));
  if (TemAssinaturas()) ImprimirAssinaturas();
  ImprimirLinhaEmBranco();
  ImprimirSeCouber(kFimCaixa);
}

void TRptBookServiceShort::ImprimirLinhaApuracao(std::string_view texto, std::string_view valor) {
  QuebrarSeNaoCouber({{kApuracao}}, kFimCaixa);
  RepParam("pTexto", texto);
  // The default empty value matters: it wipes the amount of the line before.
  RepParam("pTotal", valor);
  RepPrintSection(kApuracao);
}

// By the latest option in force when the assessment begins.
bool TRptBookServiceShort::EhRegimeEstimativa() {
  // Where the period spans several assessments the first one decides; an option that begins later
  // in the period has no effect.
  curOpcao.Executar({FCodigoEmpresa, FCodigoEstab, FApuracoes.front().Inicial});
  return curOpcao["APURAISSQN"].AsBoolean() && curOpcao["REGIMEESTIMAFIXA"].AsBoolean();
}

std::string TRptBookServiceShort::PegarValorApurado() const {
  // Tells no record from a recorded zero: no record gives an empty text, a zero is formatted as an
  // amount. Assessments with nothing, 120,00 and 30,00 give 150,00.
  std::optional<Currency> apurado;
  for (const TDatasPeriodo& apuracao : FApuracoes) {
    const Variant valor = PegarValorCampo("TOTALISSQN", "VALORTOTAL",
                                          Format("CODIGOEMPRESA = %d and CODIGOESTAB = %d and CODIGOOPERACAOFIS = 458 and DATATOTAL = %s",
                                                 {FCodigoEmpresa, FCodigoEstab, ValorParaSQL(apuracao.Inicial)}));
    if (!valor.IsNull()) apurado = apurado.value_or(Currency()) + valor.AsCurrency();
  }
  return apurado ? Dinheiro(*apurado) : "";
}

// That of the company where the establishment has none.
std::string TRptBookServiceShort::PegarDataVencimento() const {
  // Looks at the last assessment of the period. For establishment 3, its own row is sorted before
  // that of 1; if it has none, the lowest establishment code comes first.
  return PegarValorCampo("DEBITOMUNICIPAL", "DATAVENCIMENTO",
                         Format("CODIGOEMPRESA = %d and DATALCTOCTR = %s and DATAFINAL = %s and DATAVENCIMENTO is not null"
                                " order by case when CODIGOESTAB = %d then 0 else 1 end, CODIGOESTAB",
                                {FCodigoEmpresa, ValorParaSQL(FApuracoes.back().Inicial), ValorParaSQL(FApuracoes.back().Final), FCodigoEstab}))
      .AsString();
}

// What is missing for them is told once for an establishment.
void TRptBookServiceShort::ImprimirAssinaturas() {
  const std::string falta = ImprimeAssinaturas(Relatorio(), {.SecaoLinha = kAssinaturas,
                                                             .SecaoDados = kDadosAssinaturas,
                                                             .CodigoEmpresa = FCodigoEmpresa,
                                                             .AssinSocio = FAssinSocio,
                                                             .Data = FPeriodo.Ativo.Final,
                                                             .AssinaContador = FImpContador,
                                                             .CodigoContador = RepParamInteger("pCodigoCont")});
  // IsDrawNormal is tested before the text is remembered, so a pass that is not the normal one
  // does not use up the warning. A different text for the same establishment is shown again.
  if (falta.empty() || falta == FFaltaAssinatura || !IsDrawNormal()) return;
  FFaltaAssinatura = falta;
  Relatorio().MsgMensagem(TnTipoMensagem::Advertencia, Format("Empresa: %.4d %s - %s", {FCodigoEmpresa, FEstab.NomeEstab.AsString(), falta}));
}

}  // namespace RptBookServiceShort
