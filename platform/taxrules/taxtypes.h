// The kinds of tax, as TIPOIMPOSTO and the data providers number them.
#pragma once

enum TTipoImposto {
  // Taxes of postings, and of the totals of them.
  kICMS = 1,
  kISSQN = 2,
  kICMSeISSQN = 3,
  kIPI = 10,
  kFunRural = 11,
  kComplementar = 12,
  kSubTribut = 13,
  kPisCofins = 15,
  // Taxes withheld at source.
  kIRRFRetido = 20,
  kIRPJRetido = 21,
  kINSSRetido = 22,
  kISSQNRetido = 23,
  kPISRetido = 24,
  kCOFINSRetido = 25,
  kCSLLRetido = 26,
  // Regimes and returns, which have assessment periods and options like the taxes above.
  kSimples = 30,
  kLucroPresumido = 31,
  kLucroReal = 32,
  kSimplesNacional = 33,
  kLALUR = 34,
  kPresumidoPisCofins = 39,
  kPresumidoIRPJCSLL = 40,
  kContribPatronal = 45,
  kECF = 71,
  kEFD = 76,
};
