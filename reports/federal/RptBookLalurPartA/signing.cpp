/*
 * Prints the block that closes a page or book: a declaration with place and date, or else an
 * optional section and a rule, and under either the signatures. The parameters and the period must
 * be set before it is measured or printed, since every later step reads them. Callers ask CabeSob
 * for room and then call Imprimir; the two describe the same sections, so a change in one needs
 * the same change in the other.
 */
#include "reports/federal/RptBookLalurPartA/signing.h"

#include "reports/federal/RptBookLalurPartA/sections.h"

namespace RptBookLalurPartA {

namespace {

std::string Inscricao(const Variant& tipo, const Variant& numero) {
  const char* prefixo = tipo.AsInteger() == 1 ? "CPF:" : tipo.AsInteger() == 2 ? "CNPJ:" : "";
  return prefixo + numero.AsString();
}

}  // namespace

void TRequerimento::LerParametros() {
  // Trimmed because an empty text means no declaration everywhere below; blanks alone would
  // otherwise ask for one.
  tipo_reconhecimento_ = Trim(livro_.RepParam("pImpReconhecimento"));
  nas_paginas_ = livro_.RepParamBoolean("pAssTodasPag");
  com_contador_ = livro_.RepParamBoolean("pAssinCont");
}

void TRequerimento::DefinirPeriodo(int empresa, TDateTime fim_livro, TDateTime fim_periodo, int secao) {
  empresa_ = empresa;
  fim_livro_ = fim_livro;
  fim_periodo_ = fim_periodo;
  secao_ = secao;
}

int TRequerimento::Medida() const { return tipo_reconhecimento_.empty() ? kMedidaRodape : kMedidaRodapeReconhecido; }

bool TRequerimento::CabeSob(TVezes linha, TVezes titulo, TVezes espacos) const {
  // The second number of a pair is how often the section is counted, so false drops it. Without a
  // declaration and with secao_ at 8, section 8 counts once and kFecho twice: the rule that
  // Imprimir prints and the closing one. With a declaration only the closing one remains.
  const bool reconhecido = !tipo_reconhecimento_.empty();
  return livro_.Relatorio().CanPrintSection({linha,
                                             titulo,
                                             espacos,
                                             {kReconhecimento, reconhecido},
                                             {kLocalData, reconhecido},
                                             {secao_, !reconhecido && secao_ > 0},
                                             {kFecho, reconhecido ? 1 : 2},
                                             {kAssinaturas}});
}

void TRequerimento::Imprimir() const {
  if (!tipo_reconhecimento_.empty()) {
    ImprimirReconhecimento();
  } else {
    if (secao_ > 0) livro_.RepPrintSection(secao_);
    livro_.RepPrintSection(kFecho);
  }
  ImprimirAssinaturas();
}

void TRequerimento::ImprimirReconhecimento() const {
  TnCabecalhoRelatorio(livro_.Relatorio(), {.CodigoEstab = "1"})
      .ImprimeReconhecimento(tipo_reconhecimento_, kReconhecimento, livro_.RepParam("pDataFinal"));
  // The municipality is matched by code and state together, for establishment 1 of the company.
  const TnClientDataSet municipio = ExecutarSQL(
      "select M.NOMEMUNIC, M.SIGLAESTADO from MUNICIPIO M join VESTABHISTORICOATUAL E on M.CODIGOMUNIC = E.CODIGOMUNIC"
      " and M.SIGLAESTADO = E.SIGLAESTADO and E.CODIGOEMPRESA = :pCodigoEmp and E.CODIGOESTAB = 1",
      {empresa_});
  // Gives for example "Cidade(UF), 31 de dezembro de 2010" with Portuguese month names. The inner
  // quotes keep the d of "de" from being read as the day.
  livro_.RepParam("pDataFim", municipio["NOMEMUNIC"].AsString() + "(" + municipio["SIGLAESTADO"].AsString() + ")," +
                                  FormatDateTime(" d \"de\" mmmm \"de\" yyyy", fim_periodo_));
  livro_.RepPrintSection(kLocalData);
}

// The partner signs beside the accountant, or alone in the middle.
void TRequerimento::ImprimirAssinaturas() const {
  // Clears both layouts of the signatures first, because the steps below fill only some fields and
  // leave them untouched when a query finds nobody.
  livro_.RepParams({"RLinha", "RSocio", "RNome", "RCnpj", "RLinha1", "RContador", "RNome1", "RCnpj1", "RLinha2", "RSocio2", "RNome2", "RCnpj2"});
  // The suffix picks the fields: none for the place beside the accountant, "2" for the middle.
  const bool com_linha = PreencherSocio(com_contador_ ? "" : "2");
  if (com_contador_) {
    if (com_linha) livro_.RepParams({"RLinha", "RLinha1"}, StringOfChar("_", 32));
    PreencherContador();
  }
  livro_.RepPrintSection(kAssinaturas);
}

// Tells whether the company wants a line to sign on.
bool TRequerimento::PreencherSocio(std::string_view posicao) const {
  const std::string data = ValorParaSQL(fim_livro_);
  // A missing start or end is replaced by the book's last day, so it passes its own test. A
  // partner who began on 1 March 2009 with no end is in office on 31 December 2010.
  const auto socio = PegarValoresCampos("CFGEMPRESAGEM CEG join SOCIO S on CEG.CODIGOEMPRESA = S.CODIGOEMPRESA and CEG.SOCIORESPCNPJ = S.CODIGOSOCIO",
                                        "S.NOMESOCIO, S.DESCRCARGO, S.TIPOINSCR, S.INSCRFEDERAL, CEG.USALINHAASSINATURA",
                                        "CEG.CODIGOEMPRESA = " + ValorParaSQL(empresa_) + " and coalesce(S.DATAINICIOSOCIO, " + data +
                                            ") <= " + data + " and coalesce(S.DATAFIMSOCIO, " + data + ") >= " + data);
  if (socio.empty()) return false;
  const std::string fim(posicao);
  // The indexes follow the order of the selected columns, here and in PreencherContador.
  livro_.RepParam("RSocio" + fim, socio[0].AsString());
  livro_.RepParam("RNome" + fim, socio[1].AsString());
  livro_.RepParam("RCnpj" + fim, Inscricao(socio[2], socio[3]));
  return socio[4].AsInteger() == 1;
}

// The chosen accountant, or else the one who answers for the company.
void TRequerimento::PreencherContador() const {
  // Zero means that no accountant was chosen.
  const int escolhido = livro_.RepParamInteger("pCodigoCont");
  const auto contador = PegarValoresCampos(
      "CONTADOR", "NOMECONT, NUMEROREG, TIPOINSCR, INSCRFEDERAL",
      "CODIGOCONT = " + (escolhido != 0 ? ValorParaSQL(escolhido)
                                        : "(select CONTADORRESPCNPJ from CFGEMPRESAGEM where CODIGOEMPRESA = " + ValorParaSQL(empresa_) + ")"));
  if (contador.empty()) return;
  livro_.RepParam("RContador", contador[0].AsString());
  livro_.RepParam("RNome1", "CRC: " + contador[1].AsString());
  // Without a number the field stays blank, where Inscricao could return a bare prefix.
  if (!contador[3].AsString().empty()) livro_.RepParam("RCnpj1", Inscricao(contador[2], contador[3]));
}

}  // namespace RptBookLalurPartA
