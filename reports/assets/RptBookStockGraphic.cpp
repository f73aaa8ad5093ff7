// Register of production and stock, in the graphic layout.
#include "reports/assets/stockbook.h"

namespace RptBookStockGraphic {

// Sets up TLivroEstoque for book type 4 in the graphic layout, passing section numbers and label
// names to the base constructor and adding no logic of its own.
class TRptBookStockGraphic : public TLivroEstoque {
 public:
  // Some sections serve more than one role: 13 is a header and the end of the movements, 15 closes
  // pages and also titles the totals, and 20 stands for the observations' header and for no
  // movement. Renumbering one means changing each of its uses.
  explicit TRptBookStockGraphic(TnrwReport& report)
      : TLivroEstoque(report,
                      {.TipoLivro = 4,
                       .PaginaRiscada = {.Secao = 14, .Rotulo = "Etiqueta41", .Valor = "pNumeroNF", .Fim = 15, .FimNoTexto = true},
                       .CortarFim = true,
                       .Termo = "RptTermOpeningClosingRRGraphic",
                       .AssinaturasPorTermo = true},
                      {.Cabecalho = {{9}, {13}},
                       .CabecalhoObservacoes = {{20}},
                       .Espaco = 17,
                       .Produto = 11,
                       .Titulos = 12,
                       .SemMovimento = 20,
                       .FimMovimentos = 13,
                       .TitulosTotais = 15,
                       .Totais = 16,
                       .TituloObservacoes = 18,
                       .Observacoes = {.Valor = "pDescricao", .Rotulo = "etiObservacao", .Linha = 19, .Medida = 8, .Fim = 15, .LinhaTexto = 0}}) {}
};

ReportClass<TRptBookStockGraphic> FClassDll;

}  // namespace RptBookStockGraphic
