// Gaps in the numbering of the documents that an establishment has issued, by species, series and sub-series.
#include <limits>

#include "reports/shared/companywalk.h"

namespace RptDocTaxIssued {

constexpr int kMedidaGrupo = 9, kTitulos = 10, kLacuna = 11, kLinhaEmBranco = 12;
constexpr int kLarguraNumeros = 126;  // of a line
// A longer gap comes of a mistyped number: it is told as a range, or the list would not end.
constexpr int kMaiorLista = 10'000;
constexpr auto kSemFim = std::numeric_limits<std::int64_t>::max();

struct TFaixa {
  std::int64_t De, Ate;
  std::string Texto() const { return De == Ate ? Format("%.6d", {De}) : Format("%.6d até %.6d", {De, Ate}); }
};

// The documents of one species, series and sub-series.
struct TGrupo {
  std::array<std::string, 3> Chave;
  TFaixa Numeros = {};               // those asked for; an end that the user left open is that of the documents
  std::vector<TFaixa> Lacunas = {};  // those of them that no document has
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

// Reads the rows that follow each other under one key. Numbers asked for that no document has are missing, unless all documents
// lie before them, or behind.
TGrupo TRptDocTaxIssued::LerGrupo() {
  const auto chave = [this] {
    return std::array{curNotas["ESPECIENF"].AsString(), curNotas["SERIENF"].AsString(), curNotas["SUBSERIENF"].AsString()};
  };
  const std::int64_t primeiro = curNotas["NUMERONF"].AsLargeInt();
  const std::int64_t de = FNumeroDocIni > 0 ? FNumeroDocIni : primeiro, ate = FNumeroDocFim > 0 ? FNumeroDocFim : kSemFim;
  TGrupo grupo{.Chave = chave()};
  std::int64_t proximo = de;  // the next number to be found
  const auto faltam_ate = [&](std::int64_t numero) {
    if (proximo <= numero) grupo.Lacunas.push_back({proximo, numero});
  };
  for (; !curNotas.Eof() && chave() == grupo.Chave; curNotas.Next()) {
    const std::int64_t numero = curNotas["NUMERONF"].AsLargeInt(), final = std::max(numero, curNotas["NUMERONFFINAL"].AsLargeInt());
    faltam_ate(std::min(numero - 1, ate));
    proximo = std::max(proximo, final + 1);
  }
  grupo.Numeros = {de, FNumeroDocFim > 0 ? FNumeroDocFim : proximo - 1};
  faltam_ate(grupo.Numeros.Ate);
  const bool todos_antes = proximo == de, todos_depois = primeiro > ate;
  if (todos_antes || todos_depois) grupo.Lacunas.clear();
  return grupo;
}

void TRptDocTaxIssued::ImprimirGrupo(const TGrupo& grupo, bool primeiro) const {
  RepParam("R1", "");
  RepParam("REspecie", grupo.Chave[0]);
  RepParam("RSerie", grupo.Chave[1]);
  RepParam("RSubSerie", grupo.Chave[2]);
  RepParam("RNotaIniFin", grupo.Numeros.Texto());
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
