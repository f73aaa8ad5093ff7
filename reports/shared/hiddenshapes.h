// Shapes of the graphic layout that don't fit what prints for a while.
#pragma once

#include "platform/platform.h"

// Hides them for as long as it lives. The text layout has none.
class TFormasOcultas {
 public:
  TFormasOcultas(const TnrwBaseDll& livro, TStrings formas) : livro_(livro), formas_(std::move(formas)) { Mostrar(false); }
  TFormasOcultas(const TFormasOcultas&) = delete;
  TFormasOcultas& operator=(const TFormasOcultas&) = delete;
  ~TFormasOcultas() { Mostrar(true); }

 private:
  void Mostrar(bool visiveis) const {
    if (!livro_.ModoGrafico()) return;
    livro_.MostrarObjetos(formas_, visiveis);
  }

  const TnrwBaseDll& livro_;
  TStrings formas_;
};
