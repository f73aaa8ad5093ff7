// Register of production and stock, in the text layout.
#include "reports/assets/stockbook.h"

namespace RptBookStock {

class TRptBookStock : public TLivroEstoque {
 public:
  explicit TRptBookStock(TnrwReport& report)
      : TLivroEstoque(report,
                      {.TipoLivro = 4,
                       .PaginaRiscada = {.Secao = 14, .Rotulo = "Etiqueta43", .Valor = "pNumeroNF"},
                       .PerguntarNaNuvem = false,
                       .Termo = "RptTermOpeningClosingRR"},
                      {.Cabecalho = {{9}, {11}},
                       .Espaco = 11,
                       .Produto = 12,
                       .Totais = 13,
                       .FimProdutos = 11,
                       .TituloObservacoes = 15,
                       .Observacoes = {.Valor = "pDescricao", .Rotulo = "", .Linha = 16, .Medida = 16, .Fim = 0, .LinhaTexto = 16}}) {}

 private:
  // Its terms state the whole range from the start.
  void DefinirLivro(TNumeracaoLivro::TLivro& livro) const override { livro.Inicio = FDataInicial; }
};

ReportClass<TRptBookStock> FClassDll;

}  // namespace RptBookStock
