// Field maps: the columns that a report reads, as members of one small object.
//
//   struct TMapEstab {
//     MAP_FIELDS(CODIGOEMPRESA, CODIGOESTAB, NOMEESTAB)
//   };
//   const auto estab = MapearFields<TMapEstab>(DataSetSelecao());
//
// A member is bound to the column of its name, without regard to case; while there is none it is unbound
// and reads null. The map lives as long as its dataset, whatever rows and columns that reads, and may be
// made before the first run.
#pragma once

#include <initializer_list>

#include "platform/datalayer/dataset.h"

#define MAP_FIELDS(...) \
  TField __VA_ARGS__;   \
  void BindFields(const TnClientDataSet& dataset) { BindFieldList(dataset, #__VA_ARGS__, __VA_ARGS__); }

// Binds each field to the column named at its place in the list.
void BindFieldsByName(const TnClientDataSet& dataset, std::string_view names, std::initializer_list<TField*> fields);

template <class... Fields>
void BindFieldList(const TnClientDataSet& dataset, std::string_view names, Fields&... fields) {
  BindFieldsByName(dataset, names, {&fields...});
}

template <class TMap>
TMap MapearFields(const TnClientDataSet& dataset) {
  TMap map;
  map.BindFields(dataset);
  return map;
}
