// The titles of the legal books by their type in the book register.
#pragma once

#include "platform/platform.h"

// "Registro de Entradas" for 1; empty for a type without a title.
const char* TituloDoLivro(int tipo);
