// The lines of the demonstration of actual profit (DIPJ, ficha 09A), by their code of operation.
#pragma once

// What a line does to the net profit, by the application's own lists of additions and exclusions.
enum class TAjusteLucro { Nenhum, Adicao, Exclusao };
TAjusteLucro AjusteLucroReal(int codigo_operacao);
