// Registration numbers, telephones and company texts in their printed forms.
#pragma once

#include <string>
#include <string_view>

#include "platform/datalayer/dataset.h"

// The kind of a federal registration is the selection's TipoInscr minus 1.
enum class TnTipoInscrFederal { CPF = 0, CNPJ = 1, CEI = 2 };

// "123.456.789-01", "12.345.678/0001-90", "12.345.67890/12". A number of another length stays as it is.
std::string FormatarInscrFederal(TnTipoInscrFederal kind, std::string_view number);
// The same for a row's own columns TipoInscr and InscrFederal.
std::string FormatarInscrFederal(const TField& tipo_inscr, const TField& number);
// The same for an establishment, which is no foreigner: where its kind is unknown, eleven digits are a CPF and fourteen
// a CNPJ.
std::string FormatarInscrEstab(const TField& tipo_inscr, const TField& number);
std::string FormatarInscricaoEstadual(std::string_view number);
// "(51) 3333-4444"; without an area code the number alone.
std::string FormatarDddFone(std::string_view ddd, std::string_view number);
// A document number filled with zeros: "000000123".
std::string FmtNumero(std::string_view number, int width);
// The series of a document, with its sub-series unless that is blank: "1/9".
std::string TextoSerie(const TField& serie, const TField& subserie);
// The same for books in which a sub-series without a series stands alone: "9".
std::string TextoSerieLivro(const TField& serie, const TField& subserie);

// "0001 - Company / 0002 - Establishment": how a warning about the selection's current row begins. A selection of
// companies has no establishments to name.
std::string CriarTextoItemEmpresa(const TnClientDataSet& selection);
// "0002 - Establishment".
std::string CriarTextoItemEstab(const TnClientDataSet& selection);

// "A P U R A Ç Ã O   D O   I C M S": one blank between letters, three between words.
std::string PorEspacosEntreLetras(std::string_view text);
// The body of a term, with its words two blanks apart.
std::string PorEspacosEntrePalavras(std::string_view text);
// The number of levels of a dotted code: 3 for "2.18.01".
int QtdNiveis(std::string_view code);
