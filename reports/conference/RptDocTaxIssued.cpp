// Gaps in the numbering of the documents that an establishment has issued, by species, series and sub-series.
#include "reports/shared/companywalk.h"

namespace RptDocTaxIssued {

constexpr int kMedidaGrupo = 9, kTitulos = 10, kLacuna = 11, kLinhaEmBranco = 12;
constexpr int kLarguraNumeros = 126;  // of a line
// A longer gap comes of a mistyped number: it is told as a range, or the list would not end.
constexpr int kMaiorLista = 10'000;

struct TFaixa {
  std::int64_t De, Ate;
  std::string Texto() const { return De == Ate ? Format("%.6d", {De}) : Format("%.6d até %.6d", {De, Ate}); }
};

// The documents of one species, series and sub-series.
struct TGrupo {
  std::array<std::string, 3> Chave;
  std::int64_t Primeiro = 0, Ultimo = 0;
  std::vector<TFaixa> Lacunas = {};
};

class TRptDocTaxIssued : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 1.1.18.0]"; }

 private:
  void LerParametros() override;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.Secoes = {8, 8}, .SecaoTitulos = kTitulos}; }
  TPaginas Paginas() const override { return TPaginas::PorEstab; }
  void ImprimirEmpresa() override;
  std::string Consulta() const;
  TGrupo LerGrupo();
  void CompletarFaixa(TGrupo& grupo) const;
  void ImprimirGrupo(const TGrupo& grupo, bool primeiro) const;
  void ImprimirNumeros(const std::vector<TFaixa>& lacunas) const;
  void ImprimirLinha(const std::string& numeros) const;

  int FNumeroDocIni = 0, FNumeroDocFim = 0;  // 0: not given
  TConsulta curNotas;
};

void TRptDocTaxIssued::LerParametros() {
  FNumeroDocIni = RepParamInteger("pNumeroDocIni");
  FNumeroDocFim = RepParamInteger("pNumeroDocFim");
  LerPeriodoCompleto();
  curNotas.SetSQL(Consulta());
}

// Exits, coupons cancelled after them, and entries with a document of the establishment's own. A series can be missing in
// one and blank in another: both order as the same. A posting without a number has issued none.
std::string TRptDocTaxIssued::Consulta() const {
  constexpr std::pair<const char*, const char*> kFontes[] = {
      {"NUMERONFFINAL", "LCTOFISSAI L where "},
      {"NUMERONFFINAL",
       "(select LS.CODIGOEMPRESA, LS.CODIGOESTAB, LS.DATALCTOFIS, LS.ESPECIENF, LS.SERIENF, LS.SUBSERIENF, LC.NUMERONF, LC.NUMERONFFINAL"
       " from LCTOFISSAI LS join LCTOFISSAICFECANC LC on LC.CODIGOEMPRESA = LS.CODIGOEMPRESA and LC.CHAVELCTOFISSAI = LS.CHAVELCTOFISSAI) L where "},
      {"NUMERONF", "LCTOFISENT L where L.EMITENTENF = 'P' and "}};
  std::string filtro, colunas;
  for (const auto& [parametro, coluna] : {std::pair("pEspecie", "ESPECIENF"), {"pSerie", "SERIENF"}, {"pSubserie", "SUBSERIENF"}}) {
    colunas += Format("trim(coalesce(L.%s, '')) %s, ", {coluna, coluna});
    if (const std::string valor = Trim(RepParam(parametro)); !valor.empty())
      filtro += std::string(" and L.") + coluna + " = " + ValorParaSQL(valor, ftString);
  }

  TStrings partes;
  for (const auto& [final, fonte] : kFontes)
    partes.push_back("select " + colunas + "L.NUMERONF, L." + final + " NUMERONFFINAL from " + fonte +
                     "L.CODIGOEMPRESA = :CodigoEmpresa and L.CODIGOESTAB = :CodigoEstab and L.DATALCTOFIS between :DataInicial and :DataFinal"
                     " and L.NUMERONF > 0" +
                     filtro);
  return Join(partes, " union all ") + " order by 1, 2, 3, 4";
}

void TRptDocTaxIssued::ImprimirEmpresa() {
  curNotas.Executar({FCodigoEmpresa, FCodigoEstab, FDataInicial, FDataFinal});
  bool primeiro = true;
  while (!curNotas.Eof()) {
    const TGrupo grupo = LerGrupo();
    if (grupo.Lacunas.empty()) continue;
    ImprimirGrupo(grupo, primeiro);
    primeiro = false;
  }
}

// Reads the rows that follow each other under one key. A document inside the range of an earlier one changes nothing.
TGrupo TRptDocTaxIssued::LerGrupo() {
  const auto chave = [this] {
    return std::array{curNotas["ESPECIENF"].AsString(), curNotas["SERIENF"].AsString(), curNotas["SUBSERIENF"].AsString()};
  };
  TGrupo grupo{.Chave = chave()};
  bool antes = false, depois = false;  // documents outside the numbers that the user asked for
  for (; !curNotas.Eof() && chave() == grupo.Chave; curNotas.Next()) {
    const std::int64_t numero = curNotas["NUMERONF"].AsLargeInt(), final = std::max(numero, curNotas["NUMERONFFINAL"].AsLargeInt());
    if (final < FNumeroDocIni) {
      antes = true;
    } else if (FNumeroDocFim != 0 && numero > FNumeroDocFim) {
      depois = true;
    } else {
      if (grupo.Ultimo == 0) grupo.Primeiro = numero;
      else if (numero > grupo.Ultimo + 1) grupo.Lacunas.push_back({grupo.Ultimo + 1, numero - 1});
      grupo.Ultimo = std::max(grupo.Ultimo, final);
    }
  }
  if (grupo.Ultimo != 0) CompletarFaixa(grupo);
  // All that were asked for lie in one gap.
  else if (antes && depois && FNumeroDocIni <= FNumeroDocFim) grupo = {grupo.Chave, FNumeroDocIni, FNumeroDocFim, {{FNumeroDocIni, FNumeroDocFim}}};
  return grupo;
}

// The numbers that the user asked for beyond those of the group are missing too.
void TRptDocTaxIssued::CompletarFaixa(TGrupo& grupo) const {
  if (FNumeroDocIni > 0 && FNumeroDocIni < grupo.Primeiro) {
    grupo.Lacunas.insert(grupo.Lacunas.begin(), {FNumeroDocIni, grupo.Primeiro - 1});
    grupo.Primeiro = FNumeroDocIni;
  }
  if (FNumeroDocFim > grupo.Ultimo) {
    grupo.Lacunas.push_back({grupo.Ultimo + 1, FNumeroDocFim});
    grupo.Ultimo = FNumeroDocFim;
  }
}

void TRptDocTaxIssued::ImprimirGrupo(const TGrupo& grupo, bool primeiro) const {
  RepParam("R1", "");
  RepParam("REspecie", grupo.Chave[0]);
  RepParam("RSerie", grupo.Chave[1]);
  RepParam("RSubSerie", grupo.Chave[2]);
  RepParam("RNotaIniFin", TFaixa{grupo.Primeiro, grupo.Ultimo}.Texto());
  // A page that begins has its titles already.
  if (!primeiro && !Relatorio().FimPaginaPendente() && !QuebrarSeNaoCouber({{kMedidaGrupo}}) && !QuebrarSeNaoCouber({{kTitulos}, {kLacuna}}))
    RepPrintSection(kTitulos);
  ImprimirNumeros(grupo.Lacunas);
  ImprimirEmBranco(kLinhaEmBranco, {"RTexto"});
}

void TRptDocTaxIssued::ImprimirNumeros(const std::vector<TFaixa>& lacunas) const {
  std::string linha;
  const auto terminar_linha = [&] {
    if (!linha.empty()) ImprimirLinha(std::exchange(linha, {}));
  };
  for (const TFaixa& lacuna : lacunas) {
    if (lacuna.Ate - lacuna.De >= kMaiorLista) {
      terminar_linha();
      ImprimirLinha(lacuna.Texto());
      continue;
    }
    for (std::int64_t numero = lacuna.De; numero <= lacuna.Ate; ++numero) {
      const std::string texto = Format("%.6d ", {numero});
      if (Length(linha) + Length(texto) > kLarguraNumeros) terminar_linha();
      linha += texto;
    }
  }
  terminar_linha();
}

void TRptDocTaxIssued::ImprimirLinha(const std::string& numeros) const {
  if (!Relatorio().FimPaginaPendente() && !Relatorio().CanPrintSection(kLacuna)) RepParam("R1", "Continuação...");
  RepParam("RNotas", numeros);
  RepPrintSection(kLacuna);
}

ReportClass<TRptDocTaxIssued> FClassDll;

}  // namespace RptDocTaxIssued
