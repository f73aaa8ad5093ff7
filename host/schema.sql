-- Tables of the fiscal database, as far as the reports read them with their own SQL.
-- Firebird 3, dialect 3, character set UTF8.

set term ^;

-- Length of a text in characters.
create function STRLEN (S varchar(8000)) returns integer deterministic
as begin return char_length(S); end^

-- The characters from position A to position B, counted from 1.
create function SUBSTR (S varchar(8000), A integer, B integer) returns varchar(8000) deterministic
as begin return substring(S from A for B - A + 1); end^

set term ;^

create table CFGEMPRESAFIS (
  CODIGOEMPRESA integer not null,
  DMED smallint,
  QTDECASADECIMAL smallint,
  primary key (CODIGOEMPRESA));

create table CFGEMPRESAGEM (
  CODIGOEMPRESA integer not null,
  SOCIORESPCNPJ integer,
  CONTADORRESPCNPJ integer,
  USALINHAASSINATURA smallint,
  USAREFERENCIAPROD smallint,
  DESCRFOLHALIVRO varchar(30),
  LIMITEFOLHALIVRO integer,
  primary key (CODIGOEMPRESA));

create table CFGESTABFIS (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  CONTADORRESPFISCAL integer,
  primary key (CODIGOEMPRESA, CODIGOESTAB));

create table CFGOPERACAOCONTRIBUICAOPREV (
  CODIGOOPERACAOFIS integer,
  DATAINICIAL date,
  DATAFINAL date);

create table CFOP (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  CODIGOCFOP integer not null,
  DESCRCFOP varchar(250),
  CONTACTBLIVRO integer,
  APURAIPI smallint,
  EXVALORADICIONAL smallint,
  REGRABASEEXVALORADICIONAL varchar(500),
  FINALIDADE smallint,
  APURAISSQNRET smallint,
  DETALHARDMED smallint,
  primary key (CODIGOEMPRESA, CODIGOESTAB, CODIGOCFOP));

create table CFOPCOMPL (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  CODIGOCFOP integer not null,
  CODIGOOPERACAOFIS integer not null,
  CODIGOTABCTBFIS integer,
  primary key (CODIGOEMPRESA, CODIGOESTAB, CODIGOCFOP, CODIGOOPERACAOFIS));

create table CFOPIMPOSTO (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  CODIGOCFOP integer,
  CODIGOIMPOSTO integer,
  VARIACAOIMPOSTO integer,
  CODIGOOPERACAOFIS integer,
  REGRABASECALCULO varchar(1000),
  REGRARECEITA varchar(1000));

create table CFOPIMPOSTOCONTPATRONAL (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  CODIGOCFOP integer,
  CODIGOIMPOSTO integer,
  VARIACAOIMPOSTO integer,
  CODIGOOPERACAOFIS integer,
  TIPO smallint,
  REGRABASECALCULO varchar(1000),
  REGRARECEITA varchar(1000));

create table CFOPIMPOSTOLA (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  CODIGOCFOP integer,
  CODIGOOPERACAOFIS integer,
  TIPO smallint,
  OPERACAO smallint,
  REGRABASECALCULO varchar(1000));

create table CFOPIMPOSTOLR (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  CODIGOCFOP integer,
  CODIGOIMPOSTO integer,
  VARIACAOIMPOSTO integer,
  CODIGOOPERACAOFIS integer,
  REGRABASECALCULO varchar(1000),
  TIPO smallint);

create table CFOPIMPOSTOSSIMPLES (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  CODIGOCFOP integer,
  CODIGOIMPOSTO integer,
  VARIACAOIMPOSTO integer,
  CODIGOOPERACAOFIS integer,
  REGRABASECALCULO varchar(1000),
  TIPO smallint);

create table CFOPREGRA (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  CODIGOCFOP integer not null,
  CODIGOOPERACAOFIS integer not null,
  REGRAOPERACAOFIS varchar(250),
  primary key (CODIGOEMPRESA, CODIGOESTAB, CODIGOCFOP, CODIGOOPERACAOFIS));

create table CONTADOR (
  CODIGOCONT integer not null,
  NOMECONT varchar(100),
  NUMEROREG varchar(20),
  TITULOPROFIS varchar(40),
  TIPOINSCR smallint,
  INSCRFEDERAL varchar(20),
  CODIGOTIPOLOGRAD integer,
  ENDERECOCONT varchar(100),
  NUMENDERCONT varchar(10),
  BAIRROENDERCONT varchar(60),
  CEPENDERCONT varchar(10),
  DDDFONE varchar(4),
  NUMEROFONE varchar(15),
  EMAIL varchar(100),
  SIGLAESTADO varchar(2),
  CODIGOMUNIC integer,
  COMPLENDERCONT varchar(60),
  primary key (CODIGOCONT));

create table CONTROLELIVRO (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  TIPOLIVRO integer not null,
  INCLIVROMES varchar(40),
  FRENTEVERSO smallint,
  TIPOIMPNUMERACAO smallint,
  primary key (CODIGOEMPRESA, CODIGOESTAB, TIPOLIVRO));

create table CONTROLELIVROPERIODO (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  TIPOLIVRO smallint not null,
  DATAPERIODO date not null,
  ANEXO smallint not null,
  NUMLIVROINICIAL integer,
  NUMPAGINAINICIAL integer,
  NUMLIVROFINAL integer,
  NUMPAGINAFINAL integer,
  DATAHORAIMPRESSAO timestamp,
  CODIGOUSUARIO integer,
  TERMOENCERRAMENTO smallint,
  primary key (CODIGOEMPRESA, CODIGOESTAB, TIPOLIVRO, DATAPERIODO, ANEXO));

create table COTACAO (
  CODIGOMOEDA integer not null,
  DATACOTACAO date not null,
  VALORCOTACAO numeric(15,6),
  primary key (CODIGOMOEDA, DATACOTACAO));

create table DEBITOESTADUAL (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  CODIGOIMPOSTO integer,
  DATAVENCIMENTO date,
  DATALCTOCTR date,
  VALORDEBITO numeric(14,2),
  CHAVEORIGEM varchar(40),
  ORIGEMDADO smallint,
  OBSERVDEBITO varchar(250),
  DATAFINAL date,
  VARIACAOIMPOSTO integer);

create table DEBITOFEDERAL (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  CHAVEDEBITOFED bigint not null,
  DATALCTOCTR date,
  DATAFINAL date,
  DATAVENCIMENTO date,
  CODIGOIMPOSTO integer,
  VARIACAOIMPOSTO integer,
  VALORDEBITO numeric(14,2),
  FORMADEBITO smallint,
  primary key (CODIGOEMPRESA, CODIGOESTAB, CHAVEDEBITOFED));

create table DEBITOMUNICIPAL (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  DATALCTOCTR date,
  DATAFINAL date,
  DATAVENCIMENTO date,
  CODIGOIMPOSTO integer,
  VARIACAOIMPOSTO integer,
  VALORDEBITO numeric(14,2),
  FORMADEBITO smallint);

create table DIMESCREGRA (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  CODIGOOPERACAOFIS integer not null,
  REGRAOPERACAOFIS varchar(250),
  primary key (CODIGOEMPRESA, CODIGOESTAB, CODIGOOPERACAOFIS));

create table DUPLICATAENT (
  CODIGOEMPRESA integer not null,
  CODIGOPESSOA integer not null,
  CHAVEDUPLICATAENT integer not null,
  CODIGOESTAB integer,
  CHAVELCTOFISENT integer,
  NUMERODUPLICATAENT varchar(25),
  SERIEDUPLICATAENT varchar(5),
  DATALCTOFIS date,
  INDTITULO varchar(2),
  OBSERVDUPLICATA varchar(250),
  primary key (CODIGOEMPRESA, CODIGOPESSOA, CHAVEDUPLICATAENT));

create table DUPLICATAENTPARCELA (
  CODIGOEMPRESA integer not null,
  CODIGOPESSOA integer not null,
  CHAVEDUPLICATAENT integer not null,
  NUMEROPARCELA integer not null,
  CODIGOESTAB integer,
  NUMERODUPLICATAENT varchar(25),
  DATALCTOFIS date,
  DATAVENCIMENTO date,
  VALORPARCELA numeric(14,2),
  SITUACAO smallint,
  primary key (CODIGOEMPRESA, CODIGOPESSOA, CHAVEDUPLICATAENT, NUMEROPARCELA));

create table DUPLICATAENTPGTO (
  CODIGOEMPRESA integer not null,
  CODIGOPESSOA integer not null,
  CHAVEDUPLICATAENT integer not null,
  NUMEROPARCELA integer not null,
  SEQ integer not null,
  CODIGOESTAB integer,
  DATAPGTO date,
  VALORPAGO numeric(14,2),
  VALORDESCONTO numeric(14,2),
  primary key (CODIGOEMPRESA, CODIGOPESSOA, CHAVEDUPLICATAENT, NUMEROPARCELA, SEQ));

create table DUPLICATAINDTITULO (
  INDTITULO varchar(2) not null,
  DESCRICAO varchar(60),
  primary key (INDTITULO));

create table DUPLICATASAI (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  CHAVEDUPLICATASAI integer not null,
  CODIGOPESSOA integer,
  CHAVELCTOFISSAI integer,
  NUMERODUPLICATASAI varchar(25),
  SERIEDUPLICATASAI varchar(5),
  DATALCTOFIS date,
  INDTITULO varchar(2),
  OBSERVDUPLICATA varchar(250),
  primary key (CODIGOEMPRESA, CODIGOESTAB, CHAVEDUPLICATASAI));

create table DUPLICATASAIPARCELA (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  CHAVEDUPLICATASAI integer not null,
  NUMEROPARCELA integer not null,
  NUMERODUPLICATASAI varchar(25),
  DATALCTOFIS date,
  DATAVENCIMENTO date,
  VALORPARCELA numeric(14,2),
  SITUACAO smallint,
  primary key (CODIGOEMPRESA, CODIGOESTAB, CHAVEDUPLICATASAI, NUMEROPARCELA));

create table DUPLICATASAIPGTO (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  CHAVEDUPLICATASAI integer not null,
  NUMEROPARCELA integer not null,
  SEQ integer not null,
  NUMERODUPLICATASAI varchar(25),
  DATAPGTO date,
  DATAHORALCTOFIS timestamp,
  VALORPAGO numeric(14,2),
  VALORDESCONTO numeric(14,2),
  primary key (CODIGOEMPRESA, CODIGOESTAB, CHAVEDUPLICATASAI, NUMEROPARCELA, SEQ));

create table EFDF100DEMAISDOC (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  DATALCTOFIS date,
  FORMAFATURAMENTO varchar(60),
  VALOROPER numeric(14,2));

create table EFDINCORPIMOBRET (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  DATALCTOFIS date,
  FORMAFATURAMENTO varchar(60),
  RECRECEBRET numeric(14,2));

create table EFDSALDOCOMPCRED (
  CODIGOEMPRESA integer,
  DATATOTAL date,
  IMPOSTO smallint,
  CODCRED varchar(3),
  PERAPUCRED date,
  ORIGCRED smallint,
  CNPJSUC varchar(20),
  VLCREDAPU numeric(14,2),
  VLCREDEXTAPU numeric(14,2),
  VLTOTCREDAPU numeric(14,2),
  VLCREDDESCPAANT numeric(14,2),
  VLCREDPERPAANT numeric(14,2),
  VLCREDDCOMPPAANT numeric(14,2),
  SDCREDDISPEFD numeric(14,2),
  VLCREDDESCEFD numeric(14,2),
  VLCREDPEREFD numeric(14,2),
  VLCREDDCOMPEFD numeric(14,2),
  VLCREDTRANS numeric(14,2),
  VLCREDOUT numeric(14,2),
  SLDCREDFIM numeric(14,2));

create table EFDUNIDIMOBCUSTOINC (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  NUMCADIMOB varchar(30),
  COMPRECEB date,
  VLBCCUSINC numeric(14,2),
  CSTPIS varchar(2),
  VLCREDPISDESC numeric(14,2),
  CSTCOFINS varchar(2),
  VLCREDCOFINSDESC numeric(14,2));

create table EFDUNIDIMOBCUSTOORC (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  NUMCADIMOB varchar(30),
  COMPRECEB date,
  SEQUENCIA integer,
  VLCUSORCAJU numeric(14,2),
  VLBCCRED numeric(14,2),
  CSTPIS varchar(2),
  VLCREDPISUTIL numeric(14,2),
  CSTCOFINS varchar(2),
  VLCREDCOFINSUTIL numeric(14,2));

create table EFDUNIDIMOBILIARIA (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  NUMCADIMOB varchar(30) not null,
  IDENTEMP varchar(100),
  CPFCNPJADQU varchar(20),
  DTOPER date,
  INDOPER varchar(2),
  UNIDIMOB varchar(2),
  primary key (CODIGOEMPRESA, CODIGOESTAB, NUMCADIMOB));

create table EFDUNIDIMOBVENDIDA (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  NUMCADIMOB varchar(30),
  COMPRECEB date,
  VLTOTREC numeric(14,2),
  VLBC numeric(14,2),
  CSTPIS varchar(2),
  VLPIS numeric(14,2),
  CSTCOFINS varchar(2),
  VLCOFINS numeric(14,2),
  FORMAFATURAMENTO varchar(60));

create table EMPRESA (
  CODIGOEMPRESA integer not null,
  NOMEEMPRESA varchar(100),
  primary key (CODIGOEMPRESA));

create table ESTAB (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  APELIDOESTAB varchar(40),
  SOCIEDADECONTAPARTICIPACAO smallint,
  NOMEESTAB varchar(100),
  SIGLAESTADO varchar(2),
  CODIGOMUNIC integer,
  INSCRESTAD varchar(20),
  TIPOINSCR smallint,
  INSCRFEDERAL varchar(20),
  CODIGOTIPOLOGRAD integer,
  ENDERECOESTAB varchar(100),
  NUMENDERESTAB integer,
  COMPLENDERESTAB varchar(60),
  primary key (CODIGOEMPRESA, CODIGOESTAB));

create table ESTABHISTORICO (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  DATAHISTORICO date not null,
  NOMEESTABCOMPLETO varchar(150),
  DATAINICIOATIV date,
  INSCRMUNIC varchar(20),
  INSCRFEDERAL varchar(20),
  TIPOINSCR smallint,
  INSCRESTAD varchar(20),
  CODIGOATIVMUNIC varchar(20),
  CODIGOMUNIC integer,
  SIGLAESTADO varchar(2),
  primary key (CODIGOEMPRESA, CODIGOESTAB, DATAHISTORICO));

create table ESTADO (
  SIGLAESTADO varchar(2) not null,
  NOMEESTADO varchar(60),
  ESTADOBRASIL varchar(1),
  REGIAOGEOGR smallint,
  CODIGOPAIS integer,
  primary key (SIGLAESTADO));

create table GNRESTADUAL (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  DATAPAGAMENTO date,
  SIGLAESTADOFAVORECIDO varchar(2),
  VALORGNRE numeric(14,2));

create table HISTORICOCTB (
  CODIGOHISTCTB integer not null,
  DESCRHISTCTB varchar(150),
  primary key (CODIGOHISTCTB));

create table IMPOSTO (
  CODIGOIMPOSTO integer not null,
  VARIACAOIMPOSTO integer not null,
  DESCRIMPOSTO varchar(120),
  CODIGOGRUPOIMPOSTO varchar(20),
  primary key (CODIGOIMPOSTO, VARIACAOIMPOSTO));

create table IMPOSTOVENCIMENTO (
  CODIGOIMPOSTO integer,
  VARIACAOIMPOSTO integer,
  PERIODOAPURACAOINICIAL date,
  PERIODOAPURACAOFINAL date,
  VENCIMENTOQUOTA1 date);

create table IMPRESSORAFISCAL (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  CODIGOIMPRESSORAFISCAL integer not null,
  DESCRIMPRESSORAFISCAL varchar(60),
  primary key (CODIGOEMPRESA, CODIGOESTAB, CODIGOIMPRESSORAFISCAL));

create table LALURREGRACTB (
  CODIGOEMPRESA integer,
  CODIGOOPERACAOFIS integer,
  TIPO smallint,
  REGRAOPERACAOFIS varchar(2000));

create table LCTOBEM (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  CHAVELCTOBEM integer not null,
  DESCRBEM varchar(150),
  NUMERONF integer,
  DATALCTOFIS date,
  DATALIMITECALCULO date,
  VALORCREDITOICMS numeric(14,2),
  VALORCREDITOICMSIND numeric(14,2),
  REGRACALCULO smallint,
  IDENTIFICACAOMERCADORIA smallint,
  TIPOVENDA smallint,
  DATAVENDA date,
  NUMERONFVENDA integer,
  primary key (CODIGOEMPRESA, CODIGOESTAB, CHAVELCTOBEM));

create table LCTOBEMCREDITO (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  CHAVELCTOBEM integer not null,
  SEQ integer not null,
  PERIODOAPURACAO smallint,
  DATAAPURACAO date,
  VALORTOTALVENDAS numeric(14,2),
  VALORTOTALISENTAS numeric(14,2),
  FATORCALCULO numeric(15,8),
  VALORCREDITO numeric(14,2),
  primary key (CODIGOEMPRESA, CODIGOESTAB, CHAVELCTOBEM, SEQ));

create table LCTOCTB (
  CODIGOEMPRESA integer not null,
  CHAVELCTOCTB bigint not null,
  CODIGOESTAB integer,
  DATALCTOCTB date,
  CONTACTBDEB bigint,
  CONTACTBCRED bigint,
  VALORLCTOCTB numeric(14,2),
  CODIGOHISTCTB integer,
  COMPLHIST varchar(300),
  CHAVEORIGEM varchar(25),
  NUMERODCTO varchar(10),
  primary key (CODIGOEMPRESA, CHAVELCTOCTB));

create table LCTOFISENT (
  CODIGOEMPRESA integer not null,
  CHAVELCTOFISENT bigint not null,
  CODIGOESTAB integer,
  CODIGOPESSOA integer,
  DATALCTOFIS date,
  NUMERONF integer,
  ESPECIENF varchar(20),
  SERIENF varchar(5),
  VALORCONTABIL numeric(14,2),
  DATAEMISSAO date,
  SUBSERIENF varchar(5),
  COMPLHIST varchar(250),
  CANCELADA varchar(1) default '0',
  NUMERONFFINAL integer,
  CDMODELO varchar(2) default '00',
  EMITENTENF varchar(1),
  SIGLAESTADOORIGEM varchar(2),
  DATAHORALCTOFIS timestamp,
  CDSITUACAO smallint,
  CHAVENFEENT varchar(60),
  primary key (CODIGOEMPRESA, CHAVELCTOFISENT));

create table LCTOFISENTANEXORS (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  CHAVELCTOFISENT integer,
  DATALCTOFIS date,
  DATALCTOCREDDEB date,
  TIPOANEXO smallint,
  VALORDEBITOCREDITO numeric(14,2));

create table LCTOFISENTCFOP (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  CHAVELCTOFISENT bigint,
  DATALCTOFIS date,
  CODIGOCFOP integer,
  TIPOIMPOSTO integer,
  ALIQIMPOSTO numeric(9,4),
  VALORCONTABILIMPOSTO numeric(14,2),
  BASECALCULOIMPOSTO numeric(14,2),
  OUTRASIMPOSTO numeric(14,2),
  VALOREXVALORADICIONAL numeric(14,2),
  VALORIMPOSTO numeric(14,2),
  ISENTASIMPOSTO numeric(14,2),
  CODIGOTABCTBFIS integer);

create table LCTOFISENTCFOPDET (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  CHAVELCTOFISENT integer,
  DATALCTOFIS date,
  TIPOIMPOSTO smallint,
  CODIGOCFOP integer,
  ALIQIMPOSTO numeric(9,4),
  OUTRAS numeric(14,2));

create table LCTOFISENTCOMPL (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  CODIGOOPERACAOFIS integer,
  DATALCTOFIS date,
  SEQ integer,
  VALORCOMPL numeric(14,2),
  CHAVELCTOFISENT bigint,
  CODIGOCFOP integer,
  ALIQIMPOSTO numeric(9,4),
  BASECALCULOCOMPL numeric(14,2),
  ALIQCOMPL numeric(9,4),
  CODIGOOBS integer);

create table LCTOFISENTDETMUNICIPIOORIGEM (
  CODIGOEMPRESA integer,
  CHAVELCTOFISENT integer,
  SIGLAESTADO varchar(2),
  CODIGOMUNIC integer,
  VALORTOTAL numeric(14,2));

create table LCTOFISENTFUNRURAL (
  CODIGOEMPRESA integer not null,
  CHAVELCTOFISENT integer not null,
  SEQ integer not null,
  CODIGOESTAB integer,
  INDAQUISICAO smallint,
  OPCAOTRIBPRODUTORRURAL smallint,
  primary key (CODIGOEMPRESA, CHAVELCTOFISENT, SEQ));

create table LCTOFISENTFUNRURALAQUISICAO (
  CODIGOEMPRESA integer,
  CHAVELCTOFISENT integer,
  SEQ integer,
  VALORBRUTO numeric(14,2),
  CONTRIBPREVID numeric(14,2),
  RAT numeric(14,2),
  SENAR numeric(14,2));

create table LCTOFISENTPISCOFINS (
  CODIGOEMPRESA integer not null,
  CHAVELCTOFISENT integer not null,
  SEQ integer not null,
  CODIGOESTAB integer,
  CODIGOPRODUTO integer,
  CODIGOCFOP integer,
  QUANTIDADE numeric(15,6),
  CDSITUATRIBUTPIS varchar(2),
  CDSITUATRIBUTCOFINS varchar(2),
  RECEITAPISCOFINS numeric(14,2),
  BASECALCULOPISCOFINS numeric(14,2),
  ALIQPIS numeric(9,4),
  VALORPIS numeric(14,2),
  ALIQCOFINS numeric(9,4),
  VALORCOFINS numeric(14,2),
  TIPOCREDITO varchar(20),
  TIPOCREDITOPIS varchar(20),
  primary key (CODIGOEMPRESA, CHAVELCTOFISENT, SEQ));

create table LCTOFISENTPRODUTO (
  CODIGOEMPRESA integer not null,
  CHAVELCTOFISENT bigint not null,
  SEQ integer not null,
  CODIGOESTAB integer,
  CODIGOCFOP integer,
  ALIQICMS numeric(9,4),
  VALORTOTAL numeric(14,2),
  BASECALCULOIPI numeric(14,2),
  ALIQIPI numeric(9,4),
  VALORIPI numeric(14,2),
  ISENTASIPI numeric(14,2),
  OUTRASIPI numeric(14,2),
  BASECALCULOSUBTRIBUT numeric(14,2),
  VALORSUBTRIBUT numeric(14,2),
  VALORDESPESA numeric(14,2),
  VLRFRETE numeric(14,2),
  VLRSEGURO numeric(14,2),
  VALORDESCONTO numeric(14,2),
  ABATNAOTRIB numeric(14,2),
  CODIGOPRODUTO integer,
  VALORICMS numeric(14,2),
  DATALCTOFIS date,
  QUANTIDADE numeric(15,6),
  CSTIPI varchar(2),
  CSTSTICMS varchar(3),
  BASECALCULOICMS numeric(14,2),
  VALORUNITARIO numeric(15,6),
  primary key (CODIGOEMPRESA, CHAVELCTOFISENT, SEQ));

create table LCTOFISENTPRODUTOPRODEP (
  CODIGOEMPRESA integer not null,
  CHAVELCTOFISENT bigint not null,
  SEQ integer not null,
  INDESPECIAL varchar(2),
  primary key (CODIGOEMPRESA, CHAVELCTOFISENT, SEQ));

create table LCTOFISENTRETIDO (
  CODIGOEMPRESA integer not null,
  CHAVELCTOFISENTRETIDO bigint not null,
  CODIGOESTAB integer,
  CODIGOPESSOA integer,
  DATALCTOFIS date,
  DATAEMISSAO date,
  NUMERONF integer,
  ESPECIENF varchar(20),
  SERIENF varchar(5),
  VALORCONTABIL numeric(14,2),
  BASECALCULOINSS numeric(14,2),
  ALIQINSS numeric(9,4),
  VALORINSS numeric(14,2),
  BASECALCULOIRRF numeric(14,2),
  ALIQIRRF numeric(9,4),
  VALORIRRF numeric(14,2),
  BASECALCULOISSQN numeric(14,2),
  ALIQISSQN numeric(9,4),
  VALORISSQN numeric(14,2),
  BASECALCULOPIS numeric(14,2),
  ALIQPIS numeric(9,4),
  VALORPIS numeric(14,2),
  BASECALCULOCOFINS numeric(14,2),
  ALIQCOFINS numeric(9,4),
  VALORCOFINS numeric(14,2),
  BASECALCULOCSLL numeric(14,2),
  ALIQCSLL numeric(9,4),
  VALORCSLL numeric(14,2),
  CODIGOIMPOSTOIRRF integer,
  VARIACAOIMPOSTOIRRF integer,
  CODIGOIMPOSTOCSLL integer,
  VARIACAOIMPOSTOCSLL integer,
  CODIGOIMPOSTOPIS integer,
  VARIACAOIMPOSTOPIS integer,
  CODIGOIMPOSTOCOFINS integer,
  VARIACAOIMPOSTOCOFINS integer,
  CODIGOCFOP integer,
  CODIGOTABCTBFIS integer,
  primary key (CODIGOEMPRESA, CHAVELCTOFISENTRETIDO));

create table LCTOFISENTRETIDODEBITOFED (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  CHAVEDEBITOFED bigint,
  CHAVELCTOFISENTRETIDO bigint,
  TIPOIMPOSTORETIDO smallint);

create table LCTOFISENTSUBTRIBUT (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  CHAVELCTOFISENT bigint,
  DATALCTOFIS date,
  SEQ integer,
  CODIGOPRODUTO integer,
  CODIGOCFOP integer,
  SIGLAESTADO varchar(2),
  CODIGOOPERACAOFIS integer,
  ALIQIVA numeric(9,4),
  BASECALCULOSUBTRIBUT numeric(14,2),
  VALORSUBTRIBUT numeric(14,2));

create table LCTOFISSAI (
  CODIGOEMPRESA integer not null,
  CHAVELCTOFISSAI bigint not null,
  CODIGOESTAB integer,
  DATALCTOFIS date,
  NUMERONF integer,
  CDMODELO varchar(2),
  CODIGOPESSOA integer,
  NUMERONFFINAL integer,
  ESPECIENF varchar(20),
  SERIENF varchar(10),
  SUBSERIENF varchar(10),
  VALORCONTABIL numeric(14,2),
  DATAEMISSAO date,
  COMPLHIST varchar(250),
  CANCELADA varchar(1),
  CONTRIBUINTE varchar(1),
  EMITENTENF smallint,
  DATAHORALCTOFIS timestamp,
  ACRESCIMOFINANCEIRO numeric(14,2),
  OUTRASIPI numeric(14,2),
  CDSITUACAO smallint,
  CHAVENFESAI varchar(60),
  SIGLAESTADOORIGEM varchar(2),
  CODIGOMUNICORIGEM integer,
  primary key (CODIGOEMPRESA, CHAVELCTOFISSAI));

create table LCTOFISSAICFECANC (
  CODIGOEMPRESA integer,
  CHAVELCTOFISSAI integer,
  NUMERONF integer,
  NUMERONFFINAL integer);

create table LCTOFISSAICFOP (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  CHAVELCTOFISSAI bigint,
  DATALCTOFIS date,
  CODIGOCFOP integer,
  TIPOIMPOSTO integer,
  ALIQIMPOSTO numeric(9,4),
  VALORCONTABILIMPOSTO numeric(14,2),
  BASECALCULOIMPOSTO numeric(14,2),
  OUTRASIMPOSTO numeric(14,2),
  VALOREXVALORADICIONAL numeric(14,2),
  VALORIMPOSTO numeric(14,2),
  CODIGOTABCTBFIS integer,
  ISENTASIMPOSTO numeric(14,2));

create table LCTOFISSAICOMPL (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  CODIGOOPERACAOFIS integer,
  DATALCTOFIS date,
  SEQ integer,
  VALORCOMPL numeric(14,2),
  CHAVELCTOFISSAI integer,
  CODIGOCFOP integer,
  ALIQIMPOSTO numeric(9,4),
  BASECALCULOCOMPL numeric(14,2),
  ALIQCOMPL numeric(9,4),
  CODIGOOBS integer);

create table LCTOFISSAICONFRETE (
  CODIGOEMPRESA integer not null,
  CHAVELCTOFISSAI integer not null,
  SEQ integer not null,
  CODIGOESTAB integer,
  DATALCTOFIS date,
  SIGLAESTADO varchar(2),
  INSCRFEDERAL varchar(20),
  INSCRESTAD varchar(20),
  SIGLAESTADODEST varchar(2),
  INSCRFEDERALDEST varchar(20),
  INSCRESTADDEST varchar(20),
  NUMERONF integer,
  ESPECIENF varchar(5),
  SERIENF varchar(5),
  SUBSERIENF varchar(3),
  VALORTOTALNF numeric(14,2),
  primary key (CODIGOEMPRESA, CHAVELCTOFISSAI, SEQ));

create table LCTOFISSAIDETMUNICIPIOORIGEM (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  CHAVELCTOFISSAI integer,
  DATALCTOFIS date,
  SIGLAESTADO varchar(2),
  CODIGOMUNIC integer,
  VALORTOTAL numeric(14,2));

create table LCTOFISSAIDMED (
  CODIGOEMPRESA integer,
  CHAVELCTOFISSAI integer,
  TOMADOR varchar(100),
  INSCRFEDTOMAD varchar(20),
  BENEFICIARIO varchar(100),
  INSCRFEDBENEF varchar(20),
  DATANASCBENEF date,
  VALORDMED numeric(14,2));

create table LCTOFISSAIECF (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  CHAVELCTOFISSAI integer not null,
  DATALCTOFIS date,
  CODIGOIMPRESSORAFISCAL integer,
  CONTADORREDUCAOZ integer,
  CONTADORREINICIOOPERACAO integer,
  TOTALBRUTO numeric(14,2),
  TOTALGERAL numeric(14,2),
  VALORCANCELADO numeric(14,2),
  VALORDESCONTO numeric(14,2),
  VALORISENTO numeric(14,2),
  VALORSUBTRIBUT numeric(14,2),
  VALORNAOINCIDENCIA numeric(14,2),
  primary key (CODIGOEMPRESA, CODIGOESTAB, CHAVELCTOFISSAI));

create table LCTOFISSAIECFICMS (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  CHAVELCTOFISSAI integer,
  ALIQICMS numeric(9,4),
  BASECALCULOICMS numeric(14,2),
  VALORICMS numeric(14,2));

create table LCTOFISSAIECFISSQN (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  CHAVELCTOFISSAI integer,
  ALIQISSQN numeric(9,4),
  BASECALCULOISSQN numeric(14,2),
  VALORISSQN numeric(14,2));

create table LCTOFISSAIEXPENT (
  CODIGOEMPRESA integer,
  CHAVELCTOFISSAI integer,
  SEQEXPORT integer,
  SEQSAI integer,
  CHAVELCTOFISENT integer,
  QUANTIDADE numeric(15,6));

create table LCTOFISSAIEXPORT (
  CODIGOEMPRESA integer not null,
  CHAVELCTOFISSAI integer not null,
  SEQEXPORT integer not null,
  CODIGOESTAB integer,
  NUMERODECLAEXPORT varchar(20),
  DATADECLAEXPORT date,
  NATUREZAEXPORT varchar(2),
  NUMEROMEMORANDO varchar(20),
  DATAREGEXPORT date,
  NUMEROCONHECEMBARQUE varchar(20),
  DATACONHECEMBARQUE date,
  DATAAVERBACAOEXPORT date,
  TIPOCONHECEMBARQUE varchar(2),
  primary key (CODIGOEMPRESA, CHAVELCTOFISSAI, SEQEXPORT));

create table LCTOFISSAIPISCOFINS (
  CODIGOEMPRESA integer not null,
  CHAVELCTOFISSAI integer not null,
  SEQ integer not null,
  CODIGOESTAB integer,
  CODIGOPRODUTO integer,
  CODIGOCFOP integer,
  QUANTIDADE numeric(15,6),
  CDSITUATRIBUTPIS varchar(2),
  CDSITUATRIBUTCOFINS varchar(2),
  RECEITAPISCOFINS numeric(14,2),
  BASECALCULOPISCOFINS numeric(14,2),
  ALIQPIS numeric(9,4),
  VALORPIS numeric(14,2),
  ALIQCOFINS numeric(9,4),
  VALORCOFINS numeric(14,2),
  TIPODEBITO varchar(20),
  TIPODEBITOPIS varchar(20),
  primary key (CODIGOEMPRESA, CHAVELCTOFISSAI, SEQ));

create table LCTOFISSAIPRODUTO (
  CODIGOEMPRESA integer not null,
  CHAVELCTOFISSAI bigint not null,
  SEQ integer not null,
  CODIGOESTAB integer,
  CODIGOCFOP integer,
  ALIQICMS numeric(9,4),
  VALORTOTAL numeric(14,2),
  BASECALCULOIPI numeric(14,2),
  ALIQIPI numeric(9,4),
  VALORIPI numeric(14,2),
  ISENTASIPI numeric(14,2),
  OUTRASIPI numeric(14,2),
  BASECALCULOSUBTRIBUT numeric(14,2),
  VALORSUBTRIBUT numeric(14,2),
  VALORDESPESA numeric(14,2),
  VLRFRETE numeric(14,2),
  VLRSEGURO numeric(14,2),
  VALORDESCONTO numeric(14,2),
  ABATNAOTRIB numeric(14,2),
  CODIGOPRODUTO integer,
  VALORICMS numeric(14,2),
  DATALCTOFIS date,
  QUANTIDADE numeric(15,6),
  CSTIPI varchar(2),
  CSTSTICMS varchar(3),
  BASECALCULOICMS numeric(14,2),
  VALORUNITARIO numeric(15,6),
  primary key (CODIGOEMPRESA, CHAVELCTOFISSAI, SEQ));

create table LCTOFISSAIPRODUTOPRODEP (
  CODIGOEMPRESA integer not null,
  CHAVELCTOFISSAI bigint not null,
  SEQ integer not null,
  INDESPECIAL varchar(2),
  primary key (CODIGOEMPRESA, CHAVELCTOFISSAI, SEQ));

create table LCTOFISSAIREDUCAOZ (
  CODIGOEMPRESA integer not null,
  CODIGOREDUCAOZ integer not null,
  CODIGOESTAB integer,
  DATALCTOFIS date,
  CODIGOIMPRESSORAFISCAL integer,
  CONTADORREDUCAOZ integer,
  CONTADORREINICIOOPERACAO integer,
  TOTALBRUTO numeric(14,2),
  TOTALGERAL numeric(14,2),
  VALORCANCELADOICMS numeric(14,2),
  VALORCANCELADOISSQN numeric(14,2),
  VALORDESCONTOICMS numeric(14,2),
  VALORDESCONTOISSQN numeric(14,2),
  VALORISENTOICMS numeric(14,2),
  VALORISENTOISSQN numeric(14,2),
  VALORSUBTRIBUTICMS numeric(14,2),
  VALORSUBTRIBUTISSQN numeric(14,2),
  VALORNAOINCIDENCIAICMS numeric(14,2),
  VALORNAOINCIDENCIAISSQN numeric(14,2),
  primary key (CODIGOEMPRESA, CODIGOREDUCAOZ));

create table LCTOFISSAIREDUCAOZICMS (
  CODIGOEMPRESA integer,
  CODIGOREDUCAOZ integer,
  ALIQICMS numeric(9,4),
  BASECALCULOICMS numeric(14,2),
  VALORICMS numeric(14,2));

create table LCTOFISSAIREDUCAOZISSQN (
  CODIGOEMPRESA integer,
  CODIGOREDUCAOZ integer,
  ALIQISSQN numeric(9,4),
  BASECALCULOISSQN numeric(14,2),
  VALORISSQN numeric(14,2));

create table LCTOFISSAIRETIDO (
  CODIGOEMPRESA integer not null,
  CHAVELCTOFISSAI bigint not null,
  DATALCTOFIS date,
  VALORIRRF numeric(14,2),
  SITUACAOIRRF smallint,
  VALORPIS numeric(14,2),
  SITUACAOPIS smallint,
  VALORCOFINS numeric(14,2),
  SITUACAOCOFINS smallint,
  VALORCSLL numeric(14,2),
  SITUACAOCSLL smallint,
  CODIGOESTAB integer,
  BASECALCULOINSS numeric(14,2),
  ALIQINSS numeric(9,4),
  VALORINSS numeric(14,2),
  BASECALCULOIRPJ numeric(14,2),
  ALIQIRPJ numeric(9,4),
  VALORIRPJ numeric(14,2),
  BASECALCULOIRRF numeric(14,2),
  ALIQIRRF numeric(9,4),
  BASECALCULOISSQN numeric(14,2),
  ALIQISSQN numeric(9,4),
  VALORISSQN numeric(14,2),
  BASECALCULOPIS numeric(14,2),
  ALIQPIS numeric(9,4),
  BASECALCULOCOFINS numeric(14,2),
  ALIQCOFINS numeric(9,4),
  BASECALCULOCSLL numeric(14,2),
  ALIQCSLL numeric(9,4),
  DATAPREVIRRFIRPJ date,
  DATAPREVISSQN date,
  DATAPREVPISCOFINSCSLL date,
  CODIGOIMPOSTOIRRF integer,
  VARIACAOIMPOSTOIRRF integer,
  CODIGOIMPOSTOCSLL integer,
  VARIACAOIMPOSTOCSLL integer,
  CODIGOIMPOSTOPIS integer,
  VARIACAOIMPOSTOPIS integer,
  CODIGOIMPOSTOCOFINS integer,
  VARIACAOIMPOSTOCOFINS integer,
  DATAPGTOISSQN date,
  primary key (CODIGOEMPRESA, CHAVELCTOFISSAI));

create table LCTOFISSAIRETIDOPAGAMENTO (
  CODIGOEMPRESA integer not null,
  CHAVELCTOFISSAI bigint not null,
  TIPOIMPOSTO integer not null,
  SEQ integer not null,
  VALOR numeric(14,2),
  DATAPAGAMENTO date,
  BASECALCULO numeric(14,2),
  primary key (CODIGOEMPRESA, CHAVELCTOFISSAI, TIPOIMPOSTO, SEQ));

create table LCTOFISSAISUBTRIBUT (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  CHAVELCTOFISSAI bigint,
  DATALCTOFIS date,
  SEQ integer,
  CODIGOPRODUTO integer,
  CODIGOCFOP integer,
  SIGLAESTADO varchar(2),
  CODIGOOPERACAOFIS integer,
  ALIQIVA numeric(9,4),
  BASECALCULOSUBTRIBUT numeric(14,2),
  VALORSUBTRIBUT numeric(14,2));

create table LCTOGER (
  CODIGOEMPRESA integer,
  CHAVELCTOCTB bigint,
  DATALCTOCTB date,
  NATURLCTOCTB smallint,
  CODIGOCENTROCUSTO bigint,
  VALORLCTOGER numeric(14,2));

create table MOEDA (
  CODIGOMOEDA integer not null,
  NUMERODECIMAL smallint,
  NOMEMOEDA varchar(40),
  TIPOCOTACAO smallint,
  primary key (CODIGOMOEDA));

create table MUNICIPIO (
  SIGLAESTADO varchar(2) not null,
  CODIGOMUNIC integer not null,
  NOMEMUNIC varchar(80),
  CODIGORAIS integer,
  CODIGOESTAD integer,
  primary key (SIGLAESTADO, CODIGOMUNIC));

create table OPCAOCONTPATRONAL (
  CODIGOEMPRESA integer not null,
  DATACONTPATRONAL date not null,
  APURACONTPATRONAL smallint,
  CODIGOIMPOSTOTIC integer,
  VARIACAOIMPOSTOTIC integer,
  CODIGOIMPOSTOOUTROS integer,
  VARIACAOIMPOSTOOUTROS integer,
  OBSERVACAO varchar(250),
  primary key (CODIGOEMPRESA, DATACONTPATRONAL));

create table OPCAOICMSAL (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  DATAICMSAL date not null,
  APURAICMSAL smallint,
  PORTEEMPRESA integer,
  TIPOESTABELECIMENTO integer,
  REGIMEAPURACAO integer,
  CODIGOIMPOSTOICMS integer,
  VARIACAOIMPOSTOICMS integer,
  CODIGOIMPOSTOSUBTRIBUT integer,
  VARIACAOIMPOSTOSUBTRIBUT integer,
  CODIGOIMPOSTODIFA integer,
  VARIACAOIMPOSTODIFA integer,
  primary key (CODIGOEMPRESA, CODIGOESTAB, DATAICMSAL));

create table OPCAOICMSBA (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  DATAICMSBA date not null,
  APURAICMSBA smallint,
  PORTEEMPRESA integer,
  TIPOESTABELECIMENTO integer,
  REGIMEAPURACAO integer,
  CODIGOIMPOSTOICMS integer,
  VARIACAOIMPOSTOICMS integer,
  CODIGOIMPOSTOSUBTRIBUT integer,
  VARIACAOIMPOSTOSUBTRIBUT integer,
  CODIGOIMPOSTODIFA integer,
  VARIACAOIMPOSTODIFA integer,
  CODIGOIMPOSTOFUNDOPOB integer,
  VARIACAOIMPOSTOFUNDOPOB integer,
  primary key (CODIGOEMPRESA, CODIGOESTAB, DATAICMSBA));

create table OPCAOICMSCE (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  DATAICMSCE date not null,
  APURAICMSCE smallint,
  PORTEEMPRESA integer,
  TIPOESTABELECIMENTO integer,
  REGIMEAPURACAO integer,
  CODIGOIMPOSTOICMS integer,
  VARIACAOIMPOSTOICMS integer,
  CODIGOIMPOSTOSUBTRIBUT integer,
  VARIACAOIMPOSTOSUBTRIBUT integer,
  CODIGOIMPOSTODIFA integer,
  VARIACAOIMPOSTODIFA integer,
  primary key (CODIGOEMPRESA, CODIGOESTAB, DATAICMSCE));

create table OPCAOICMSDF (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  DATAICMSDF date not null,
  APURAICMSDF smallint,
  PORTEEMPRESA integer,
  TIPOESTABELECIMENTO integer,
  REGIMEAPURACAO integer,
  CODIGOIMPOSTOICMS integer,
  VARIACAOIMPOSTOICMS integer,
  CODIGOIMPOSTOSUBTRIBUT integer,
  VARIACAOIMPOSTOSUBTRIBUT integer,
  CODIGOIMPOSTODIFA integer,
  VARIACAOIMPOSTODIFA integer,
  primary key (CODIGOEMPRESA, CODIGOESTAB, DATAICMSDF));

create table OPCAOICMSES (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  DATAICMSES date not null,
  APURAICMSES smallint,
  PORTEEMPRESA integer,
  TIPOESTABELECIMENTO integer,
  REGIMEAPURACAO integer,
  CODIGOIMPOSTOICMS integer,
  VARIACAOIMPOSTOICMS integer,
  CODIGOIMPOSTOSUBTRIBUT integer,
  VARIACAOIMPOSTOSUBTRIBUT integer,
  CODIGOIMPOSTODIFA integer,
  VARIACAOIMPOSTODIFA integer,
  primary key (CODIGOEMPRESA, CODIGOESTAB, DATAICMSES));

create table OPCAOICMSGO (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  DATAICMSGO date not null,
  APURAICMSGO smallint,
  PORTEEMPRESA integer,
  TIPOESTABELECIMENTO integer,
  REGIMEAPURACAO integer,
  CODIGOIMPOSTOICMS integer,
  VARIACAOIMPOSTOICMS integer,
  CODIGOIMPOSTOSUBTRIBUT integer,
  VARIACAOIMPOSTOSUBTRIBUT integer,
  CODIGOIMPOSTODIFA integer,
  VARIACAOIMPOSTODIFA integer,
  primary key (CODIGOEMPRESA, CODIGOESTAB, DATAICMSGO));

create table OPCAOICMSMA (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  DATAICMSMA date not null,
  APURAICMSMA smallint,
  PORTEEMPRESA integer,
  TIPOESTABELECIMENTO integer,
  REGIMEAPURACAO integer,
  CODIGOIMPOSTOICMS integer,
  VARIACAOIMPOSTOICMS integer,
  CODIGOIMPOSTOSUBTRIBUT integer,
  VARIACAOIMPOSTOSUBTRIBUT integer,
  CODIGOIMPOSTODIFA integer,
  VARIACAOIMPOSTODIFA integer,
  primary key (CODIGOEMPRESA, CODIGOESTAB, DATAICMSMA));

create table OPCAOICMSMG (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  DATAICMSMG date not null,
  APURAICMSMG smallint,
  PORTEEMPRESA integer,
  TIPOESTABELECIMENTO integer,
  REGIMEAPURACAO integer,
  CODIGOIMPOSTOICMS integer,
  VARIACAOIMPOSTOICMS integer,
  CODIGOIMPOSTOSUBTRIBUT integer,
  VARIACAOIMPOSTOSUBTRIBUT integer,
  CODIGOIMPOSTODIFA integer,
  VARIACAOIMPOSTODIFA integer,
  ESCRITCENTRALIZADA smallint,
  primary key (CODIGOEMPRESA, CODIGOESTAB, DATAICMSMG));

create table OPCAOICMSMS (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  DATAICMSMS date not null,
  APURAICMSMS smallint,
  PORTEEMPRESA integer,
  TIPOESTABELECIMENTO integer,
  REGIMEAPURACAO integer,
  CODIGOIMPOSTOICMS integer,
  VARIACAOIMPOSTOICMS integer,
  CODIGOIMPOSTOSUBTRIBUT integer,
  VARIACAOIMPOSTOSUBTRIBUT integer,
  CODIGOIMPOSTODIFA integer,
  VARIACAOIMPOSTODIFA integer,
  primary key (CODIGOEMPRESA, CODIGOESTAB, DATAICMSMS));

create table OPCAOICMSMT (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  DATAICMSMT date not null,
  APURAICMSMT smallint,
  PORTEEMPRESA integer,
  TIPOESTABELECIMENTO integer,
  REGIMEAPURACAO integer,
  CODIGOIMPOSTOICMS integer,
  VARIACAOIMPOSTOICMS integer,
  CODIGOIMPOSTOSUBTRIBUT integer,
  VARIACAOIMPOSTOSUBTRIBUT integer,
  CODIGOIMPOSTODIFA integer,
  VARIACAOIMPOSTODIFA integer,
  primary key (CODIGOEMPRESA, CODIGOESTAB, DATAICMSMT));

create table OPCAOICMSOUTROS (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  DATAICMSOUTROS date not null,
  APURAICMSOUTROS smallint,
  PORTEEMPRESA integer,
  TIPOESTABELECIMENTO integer,
  REGIMEAPURACAO integer,
  CODIGOIMPOSTOICMS integer,
  VARIACAOIMPOSTOICMS integer,
  CODIGOIMPOSTOSUBTRIBUT integer,
  VARIACAOIMPOSTOSUBTRIBUT integer,
  CODIGOIMPOSTODIFA integer,
  VARIACAOIMPOSTODIFA integer,
  primary key (CODIGOEMPRESA, CODIGOESTAB, DATAICMSOUTROS));

create table OPCAOICMSPA (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  DATAICMSPA date not null,
  APURAICMSPA smallint,
  ANEXOI smallint,
  primary key (CODIGOEMPRESA, CODIGOESTAB, DATAICMSPA));

create table OPCAOICMSPE (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  DATAICMSPE date not null,
  APURAICMSPE smallint,
  PORTEEMPRESA integer,
  TIPOESTABELECIMENTO integer,
  REGIMEAPURACAO integer,
  CODIGOIMPOSTOICMS integer,
  VARIACAOIMPOSTOICMS integer,
  CODIGOIMPOSTOSUBTRIBUT integer,
  VARIACAOIMPOSTOSUBTRIBUT integer,
  CODIGOIMPOSTODIFA integer,
  VARIACAOIMPOSTODIFA integer,
  CODIGOIMPOSTOFECEP integer,
  VARIACAOIMPOSTOFECEP integer,
  primary key (CODIGOEMPRESA, CODIGOESTAB, DATAICMSPE));

create table OPCAOICMSPR (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  DATAICMSPR date not null,
  APURAICMSPR smallint,
  PORTEEMPRESA integer,
  TIPOESTABELECIMENTO integer,
  REGIMEAPURACAO integer,
  CODIGOIMPOSTOICMS integer,
  VARIACAOIMPOSTOICMS integer,
  CODIGOIMPOSTOSUBTRIBUT integer,
  VARIACAOIMPOSTOSUBTRIBUT integer,
  CODIGOIMPOSTODIFA integer,
  VARIACAOIMPOSTODIFA integer,
  primary key (CODIGOEMPRESA, CODIGOESTAB, DATAICMSPR));

create table OPCAOICMSRJ (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  DATAICMSRJ date not null,
  APURAICMSRJ smallint,
  PORTEEMPRESA integer,
  TIPOESTABELECIMENTO integer,
  REGIMEAPURACAO integer,
  CODIGOIMPOSTOICMS integer,
  VARIACAOIMPOSTOICMS integer,
  CODIGOIMPOSTOSUBTRIBUT integer,
  VARIACAOIMPOSTOSUBTRIBUT integer,
  CODIGOIMPOSTODIFA integer,
  VARIACAOIMPOSTODIFA integer,
  CODIGOIMPOSTOFECP integer,
  VARIACAOIMPOSTOFECP integer,
  primary key (CODIGOEMPRESA, CODIGOESTAB, DATAICMSRJ));

create table OPCAOICMSRN (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  DATAICMSRN date not null,
  APURAICMSRN smallint,
  PORTEEMPRESA integer,
  TIPOESTABELECIMENTO integer,
  REGIMEAPURACAO integer,
  CODIGOIMPOSTOICMS integer,
  VARIACAOIMPOSTOICMS integer,
  CODIGOIMPOSTOSUBTRIBUT integer,
  VARIACAOIMPOSTOSUBTRIBUT integer,
  CODIGOIMPOSTODIFA integer,
  VARIACAOIMPOSTODIFA integer,
  primary key (CODIGOEMPRESA, CODIGOESTAB, DATAICMSRN));

create table OPCAOICMSRO (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  DATAICMSRO date not null,
  APURAICMSRO smallint,
  PORTEEMPRESA integer,
  TIPOESTABELECIMENTO integer,
  REGIMEAPURACAO integer,
  CODIGOIMPOSTOICMS integer,
  VARIACAOIMPOSTOICMS integer,
  CODIGOIMPOSTOSUBTRIBUT integer,
  VARIACAOIMPOSTOSUBTRIBUT integer,
  CODIGOIMPOSTODIFA integer,
  VARIACAOIMPOSTODIFA integer,
  primary key (CODIGOEMPRESA, CODIGOESTAB, DATAICMSRO));

create table OPCAOICMSRS (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  DATAICMSRS date not null,
  APURAICMSRS smallint,
  REGIMEAPURACAO integer,
  TIPOESTABELECIMENTO integer,
  PORTEEMPRESA integer,
  CODIGOIMPOSTOICMS integer,
  VARIACAOIMPOSTOICMS integer,
  CODIGOIMPOSTOSUBTRIBUT integer,
  VARIACAOIMPOSTOSUBTRIBUT integer,
  CODIGOIMPOSTODIFA integer,
  VARIACAOIMPOSTODIFA integer,
  primary key (CODIGOEMPRESA, CODIGOESTAB, DATAICMSRS));

create table OPCAOICMSSC (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  DATAICMSSC date not null,
  APURAICMSSC smallint,
  REGIMEAPURACAO integer,
  PORTEEMPRESA integer,
  TIPOESTABELECIMENTO integer,
  CODIGOIMPOSTOICMS integer,
  VARIACAOIMPOSTOICMS integer,
  CODIGOIMPOSTOSUBTRIBUT integer,
  VARIACAOIMPOSTOSUBTRIBUT integer,
  CODIGOIMPOSTODIFA integer,
  VARIACAOIMPOSTODIFA integer,
  CODIGOIMPOSTOPRODEC integer,
  VARIACAOIMPOSTOPRODEC integer,
  primary key (CODIGOEMPRESA, CODIGOESTAB, DATAICMSSC));

create table OPCAOICMSSE (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  DATAICMSSE date not null,
  APURAICMSSE smallint,
  PORTEEMPRESA integer,
  TIPOESTABELECIMENTO integer,
  REGIMEAPURACAO integer,
  CODIGOIMPOSTOICMS integer,
  VARIACAOIMPOSTOICMS integer,
  CODIGOIMPOSTOSUBTRIBUT integer,
  VARIACAOIMPOSTOSUBTRIBUT integer,
  CODIGOIMPOSTODIFA integer,
  VARIACAOIMPOSTODIFA integer,
  primary key (CODIGOEMPRESA, CODIGOESTAB, DATAICMSSE));

create table OPCAOICMSSP (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  DATAICMSSP date not null,
  APURAICMSSP smallint,
  PORTEEMPRESA integer,
  TIPOESTABELECIMENTO integer,
  REGIMEAPURACAO integer,
  CODIGOIMPOSTOICMS integer,
  VARIACAOIMPOSTOICMS integer,
  CODIGOIMPOSTOSUBTRIBUT integer,
  VARIACAOIMPOSTOSUBTRIBUT integer,
  CODIGOIMPOSTODIFA integer,
  VARIACAOIMPOSTODIFA integer,
  primary key (CODIGOEMPRESA, CODIGOESTAB, DATAICMSSP));

create table OPCAOIPI (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  DATAIPI date not null,
  APURAIPI smallint,
  TIPOAPURACAO smallint,
  TIPOESTABELECIMENTO integer,
  PERIODOAPUIPI integer,
  CODIGOIMPOSTO integer,
  VARIACAOIMPOSTO integer,
  primary key (CODIGOEMPRESA, CODIGOESTAB, DATAIPI));

create table OPCAOISSQN (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  DATAISSQN date not null,
  APURAISSQN smallint,
  PERIODOAPUISSQN integer,
  REGIMEESTIMAFIXA smallint,
  CODIGOIMPOSTO integer,
  VARIACAOIMPOSTO integer,
  CONTROLARECEBIMENTO smallint,
  primary key (CODIGOEMPRESA, CODIGOESTAB, DATAISSQN));

create table OPCAOLALUR (
  CODIGOEMPRESA integer not null,
  DATALALUR date not null,
  APURALALUR smallint,
  REGIMEAPURACAO integer,
  APURAIRPJ varchar(1),
  CODIGOIMPOSTOIRPJ integer,
  VARIACAOIMPOSTOIRPJ integer,
  APURACSLL varchar(1),
  CODIGOIMPOSTOCSLL integer,
  VARIACAOIMPOSTOCSLL integer,
  FORMADETERMINACAO smallint,
  primary key (CODIGOEMPRESA, DATALALUR));

create table OPCAOLUCROPRESUMIDO (
  CODIGOEMPRESA integer not null,
  DATALUCROPRESUMIDO date not null,
  APURALUCROPRESUMIDO smallint,
  TIPOEMPRESA integer,
  PERIODOAPUIRPJCSLL integer,
  CODIGOIMPOSTOPISFAT integer,
  VARIACAOIMPOSTOPISFAT integer,
  CODIGOIMPOSTOCOFINSFAT integer,
  VARIACAOIMPOSTOCOFINSFAT integer,
  CODIGOIMPOSTOCSLL integer,
  VARIACAOIMPOSTOCSLL integer,
  CODIGOIMPOSTOIRPJ integer,
  VARIACAOIMPOSTOIRPJ integer,
  primary key (CODIGOEMPRESA, DATALUCROPRESUMIDO));

create table OPCAOLUCROREAL (
  CODIGOEMPRESA integer not null,
  DATALUCROREAL date not null,
  APURALUCROREAL smallint,
  REGIMEAPUPISCOFINS varchar(1),
  APURAPISFAT varchar(1),
  CODIGOIMPOSTOPISFAT integer,
  VARIACAOIMPOSTOPISFAT integer,
  CODIGOIMPOSTOPISCUM integer,
  VARIACAOIMPOSTOPISCUM integer,
  APURACOFINSFAT varchar(1),
  CODIGOIMPOSTOCOFINSFAT integer,
  VARIACAOIMPOSTOCOFINSFAT integer,
  CODIGOIMPOSTOCOFINSCUM integer,
  VARIACAOIMPOSTOCOFINSCUM integer,
  primary key (CODIGOEMPRESA, DATALUCROREAL));

create table OPCAOSIMPLESFEDERAL (
  CODIGOEMPRESA integer not null,
  DATASIMPLESFEDERAL date not null,
  APURASIMPLESFEDERAL smallint,
  TIPOEMPRESA integer,
  CONTRIBIPI smallint,
  CONTRIBISS smallint,
  CONTRIBALIQDIFERENCIADA smallint,
  primary key (CODIGOEMPRESA, DATASIMPLESFEDERAL));

create table OPCAOSSIMPLESFEDERAL (
  CODIGOEMPRESA integer not null,
  DATASSIMPLESFEDERAL date not null,
  APURASSIMPLESFEDERAL smallint,
  TIPOEMPRESA integer,
  ICMSFIXO smallint,
  ISSQNFIXO smallint,
  VALORICMS numeric(14,2),
  VALORISSQN numeric(14,2),
  REGIMEAPURACAO integer,
  primary key (CODIGOEMPRESA, DATASSIMPLESFEDERAL));

create table OPERACAOFIS (
  CODIGOOPERACAOFIS integer not null,
  DESCROPERACAOFIS varchar(250),
  CODIGOGRUOPERACAOFIS integer,
  CLASSIFOPERACAOFIS varchar(60),
  primary key (CODIGOOPERACAOFIS));

create table OPERACAOFISAJUSTE (
  CODIGOOPERACAOFIS integer,
  CODIGOAJUSTE varchar(20),
  TIPOAJUSTE integer,
  DATAINICIAL date,
  DATAFINAL date);

create table OPERACAOFISORDEM (
  CODIGOOPERACAOFIS integer not null,
  VERSAOVALIDADOR varchar(20) not null,
  COMPETENCIA date not null,
  ORDEM integer,
  primary key (CODIGOOPERACAOFIS, VERSAOVALIDADOR, COMPETENCIA));

create table OUTRAAPURACAOICMSDF (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  DATALCTOFIS date,
  CODIGOOPERACAOFIS integer,
  VALOROUTRA numeric(14,2));

create table OUTRAOPERACAOFIS (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  CODIGOOPERACAOFIS integer,
  DATALCTOFIS date,
  SEQ integer,
  OBSERVOUTRAOPERACAOFIS varchar(500),
  VALOROUTRAOPERACAOFIS numeric(14,2),
  TIPODOCUMENTO varchar(10),
  NUMERODOCUMENTO varchar(30),
  TIPOOPERACAO smallint,
  VALOROUTRAOPERACAOFIS2 numeric(14,2),
  VALOROUTRAOPERACAOFIS3 numeric(14,2));

create table OUTRAOPERACAOICMSBA (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  DATALCTOFIS date,
  CODIGOOPERACAOFIS integer,
  VALOROUTRAOPERACAOFIS numeric(14,2),
  OBSERVOUTRAOPERACAOFIS varchar(250));

create table OUTRAOPERACAOICMSDF (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  DATALCTOFIS date,
  CODIGOOPERACAOFIS integer,
  VALOROUTRAOPERACAOFIS numeric(14,2),
  OBSERVOUTRAOPERACAOFIS varchar(250));

create table OUTRAOPERACAOICMSES (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  DATALCTOFIS date,
  CODIGOOPERACAOFIS integer,
  VALOROUTRAOPERACAOFIS numeric(14,2),
  OBSERVOUTRAOPERACAOFIS varchar(250));

create table OUTRAOPERACAOICMSGO (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  CODIGOOPERACAOFIS integer,
  DATALCTOFIS date,
  OBSERVOUTRAOPERACAOFIS varchar(250),
  VALOROUTRAOPERACAOFIS numeric(14,2));

create table OUTRAOPERACAOICMSMG (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  DATALCTOFIS date,
  CODIGOOPERACAOFIS integer,
  VALOROUTRAOPERACAOFIS numeric(14,2),
  OBSERVOUTRAOPERACAOFIS varchar(250));

create table OUTRAOPERACAOICMSMS (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  DATALCTOFIS date,
  CODIGOOPERACAOFIS integer,
  VALOROUTRAOPERACAOFIS numeric(14,2),
  OBSERVOUTRAOPERACAOFIS varchar(250));

create table OUTRAOPERACAOICMSMT (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  DATALCTOFIS date,
  CODIGOOPERACAOFIS integer,
  VALOROUTRAOPERACAOFIS numeric(14,2),
  OBSERVOUTRAOPERACAOFIS varchar(250));

create table OUTRAOPERACAOICMSPA (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  SEQ integer,
  CODIGOOPERACAOFIS integer,
  CODIGOTABCTBFIS integer,
  DATALCTOFIS date,
  OBSERVOUTRAOPERACAOFIS varchar(250),
  VALOROUTRAOPERACAOFIS numeric(14,2));

create table OUTRAOPERACAOICMSPB (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  CODIGOOPERACAOFIS integer,
  DATALCTOFIS date,
  OBSERVOUTRAOPERACAOFIS varchar(250),
  VALOROUTRAOPERACAOFIS numeric(14,2));

create table OUTRAOPERACAOICMSPE (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  CODIGOOPERACAOFIS integer,
  DATALCTOFIS date,
  VALOROUTRAOPERACAOFIS numeric(14,2));

create table OUTRAOPERACAOICMSPR (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  DATALCTOFIS date,
  CODIGOOPERACAOFIS integer,
  VALOROUTRAOPERACAOFIS numeric(14,2),
  OBSERVOUTRAOPERACAOFIS varchar(250));

create table OUTRAOPERACAOICMSRJ (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  DATALCTOFIS date,
  CODIGOOPERACAOFIS integer,
  VALOROUTRAOPERACAOFIS numeric(14,2),
  OBSERVOUTRAOPERACAOFIS varchar(250));

create table OUTRAOPERACAOICMSRO (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  DATALCTOFIS date,
  CODIGOOPERACAOFIS integer,
  VALOROUTRAOPERACAOFIS numeric(14,2),
  OBSERVOUTRAOPERACAOFIS varchar(250));

create table OUTRAOPERACAOICMSRS (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  DATALCTOFIS date,
  CODIGOOPERACAOFIS integer,
  VALOROUTRAOPERACAOFIS numeric(14,2),
  OBSERVOUTRAOPERACAOFIS varchar(250));

create table OUTRAOPERACAOICMSSC (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  DATALCTOFIS date,
  CODIGOOPERACAOFIS integer,
  VALOROUTRAOPERACAOFIS numeric(14,2),
  OBSERVOUTRAOPERACAOFIS varchar(250));

create table OUTRAOPERACAOSUBTRIBUT (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  SIGLAESTADO varchar(2),
  DATALCTOFIS date,
  CODIGOOPERACAOFIS integer,
  VALOROUTRAOPERACAOFIS numeric(14,2),
  OBSERVOUTRAOPERACAOFIS varchar(250));

create table PAIS (
  CODIGOPAIS integer not null,
  NOMEPAIS varchar(60),
  primary key (CODIGOPAIS));

create table PERIODOAPURADOFIS (
  CODIGOEMPRESA integer not null,
  CODIGOESTAB integer not null,
  TIPOIMPOSTO integer not null,
  DATAINICIAL date not null,
  DATAFINAL date,
  ATUALIZADO smallint,
  CODIGOUSUARIO integer,
  DATAHORAUSUARIO timestamp,
  primary key (CODIGOEMPRESA, CODIGOESTAB, TIPOIMPOSTO, DATAINICIAL));

create table PESSOA (
  CODIGOPESSOA integer not null,
  NOMEPESSOA varchar(150),
  SIGLAESTADO varchar(2),
  INSCRFEDERAL varchar(20),
  INSCRESTAD varchar(20),
  TIPOINSCR smallint,
  INSCRPROD varchar(20),
  PRODUTRURAL smallint,
  CODIGOMUNIC integer,
  LOGRADPESSOA varchar(30),
  ENDERECOPESSOA varchar(100),
  NUMENDERPESSOA integer,
  COMPLENDERPESSOA varchar(60),
  BAIRROENDERPESSOA varchar(60),
  CEPENDERPESSOA varchar(9),
  DDDFONE varchar(4),
  NUMEROFONE varchar(10),
  EMAIL varchar(100),
  primary key (CODIGOPESSOA));

create table PLANOESPEC (
  CODIGOEMPRESA integer not null,
  CONTACTB bigint not null,
  CLASSIFCONTA varchar(30),
  DESCRCONTA varchar(50),
  primary key (CODIGOEMPRESA, CONTACTB));

create table PRODUTO (
  CODIGOEMPRESA integer not null,
  CODIGOPRODUTO integer not null,
  REFERENPRODUTO varchar(40),
  DESCRPRODUTO varchar(150),
  CODIGONCM varchar(20),
  ALIQICMS numeric(9,4),
  DACON smallint,
  DACONTIPORECEITA smallint,
  UNIDADEMEDIDA varchar(6),
  primary key (CODIGOEMPRESA, CODIGOPRODUTO));

create table SOCIO (
  CODIGOEMPRESA integer not null,
  CODIGOSOCIO integer not null,
  NOMESOCIO varchar(100),
  DESCRCARGO varchar(60),
  TIPOINSCR smallint,
  INSCRFEDERAL varchar(20),
  DATAINICIOSOCIO date,
  DATAFIMSOCIO date,
  DDDFONE varchar(4),
  NUMEROFONE varchar(10),
  primary key (CODIGOEMPRESA, CODIGOSOCIO));

create table SPEDFIS0460 (
  CODIGOEMPRESA integer not null,
  CODIGOOBS integer not null,
  DESCROBS varchar(500),
  primary key (CODIGOEMPRESA, CODIGOOBS));

create table TABELACTBFIS (
  CODIGOEMPRESA integer not null,
  CODIGOTABCTBFIS integer not null,
  DESCRTABCTBFIS varchar(100),
  primary key (CODIGOEMPRESA, CODIGOTABCTBFIS));

create table TABELASPED (
  CODIGOTABSPED varchar(20) not null,
  DESCRTABSPED varchar(200),
  primary key (CODIGOTABSPED));

create table TIPOLOGRADOURO (
  CODIGOTIPOLOGRAD integer not null,
  DESCRTIPOLOGRAD varchar(40),
  primary key (CODIGOTIPOLOGRAD));

create table TOTALCFOP (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  DATAINICIAL date,
  DATAFINAL date,
  TIPOIMPOSTO integer,
  CODIGOCFOP integer,
  CODIGOOPERACAOFIS integer,
  VALORTOTAL numeric(14,2));

create table TOTALCONTPATRONAL (
  CODIGOEMPRESA integer,
  DATATOTAL date,
  CODIGOOPERACAOFIS integer,
  VALORTOTAL1 numeric(14,2),
  VALORTOTAL3 numeric(14,2));

create table TOTALICMSDF (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  DATATOTAL date,
  SEQ integer,
  CODIGOOPERACAOFIS integer,
  VALORTOTAL numeric(14,2));

create table TOTALICMSFETHAB (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  DATA date,
  NUMERONF integer,
  CODIGOPRODUTO integer,
  DESTINACAO smallint,
  QUANTIDADE numeric(15,6),
  PERCENTUAL numeric(9,5),
  VALORUPF numeric(14,4),
  VALOR numeric(14,2),
  PAGOATO smallint);

create table TOTALICMSMG (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  DATATOTAL date,
  CODIGOOPERACAOFIS integer);

create table TOTALICMSMT (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  DATATOTAL date,
  CODIGOOPERACAOFIS integer,
  VALORTOTAL numeric(14,2));

create table TOTALICMSPR (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  DATATOTAL date,
  CODIGOOPERACAOFIS integer,
  VALORTOTAL numeric(14,2));

create table TOTALICMSRJ (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  DATATOTAL date,
  CODIGOOPERACAOFIS integer,
  VALORTOTAL numeric(14,2));

create table TOTALICMSRS (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  DATATOTAL date,
  SEQ integer,
  CODIGOOPERACAOFIS integer,
  VALORTEXTO varchar(250),
  VALORTOTAL numeric(14,2));

create table TOTALICMSRSANEXOS (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  TIPOANEXO smallint,
  DATALCTOFIS date,
  CODIGOANEXO integer,
  CODIGONATUREZA integer,
  CODIGOCFOP integer,
  SIGLAESTADO varchar(2),
  CODIGOMUNICIPIO integer,
  ATODECLARATORIO varchar(30),
  VALORSERVICO numeric(14,2),
  VALORCUSTOS numeric(14,2));

create table TOTALICMSSC (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  DATATOTAL date,
  SEQ integer,
  CODIGOOPERACAOFIS integer,
  VALORTEXTO varchar(250),
  VALORTOTAL numeric(14,2));

create table TOTALIPI (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  CODIGOOPERACAOFIS integer,
  DATATOTAL date,
  VALORTOTAL numeric(14,2));

create table TOTALISSQN (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  CODIGOOPERACAOFIS integer,
  DATATOTAL date,
  VALORTOTAL numeric(14,2));

create table TOTALLALUR (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  DATATOTAL date,
  CODIGOOPERACAOFIS integer,
  CODIGOITEM integer,
  VALORTOTAL1 numeric(14,2),
  VALORTOTAL2 numeric(14,2),
  VALORTOTAL3 numeric(14,2));

create table TOTALLUCROREALCREDSPED (
  CODIGOEMPRESA integer,
  DATALCTOFIS date,
  IMPOSTO smallint,
  CODCRED varchar(3),
  PERAPUCRED date,
  ORIGCRED smallint,
  CNPJSUC varchar(20),
  VLCREDAPU numeric(14,2),
  VLCREDEXTAPU numeric(14,2),
  VLTOTCREDAPU numeric(14,2),
  VLCREDDESCPAANT numeric(14,2),
  VLCREDPERPAANT numeric(14,2),
  VLCREDDCOMPPAANT numeric(14,2),
  SDCREDDISPEFD numeric(14,2),
  VLCREDDESCEFD numeric(14,2),
  VLCREDPEREFD numeric(14,2),
  VLCREDDCOMPEFD numeric(14,2),
  VLCREDTRANS numeric(14,2),
  VLCREDOUT numeric(14,2),
  SLDCREDFIM numeric(14,2));

create table TOTALSIMPLESFEDERAL (
  CODIGOEMPRESA integer,
  CODIGOOPERACAOFIS integer,
  DATATOTAL date,
  VALORTOTAL numeric(14,2));

create table TOTALSUBTRIBUT (
  CODIGOEMPRESA integer,
  CODIGOESTAB integer,
  DATAINICIAL date,
  SIGLAESTADO varchar(2),
  CODIGOOPERACAOFIS integer,
  VALORTOTAL numeric(14,2));

create table USUARIO (
  CODIGOUSUARIO integer not null,
  NOMEUSUARIO varchar(60),
  primary key (CODIGOUSUARIO));

-- The rows of a posting are found by its key.
create index I_DUPLICATAENT on DUPLICATAENT (CODIGOEMPRESA, CHAVELCTOFISENT);
create index I_DUPLICATASAI on DUPLICATASAI (CODIGOEMPRESA, CHAVELCTOFISSAI);
create index I_LCTOCTB on LCTOCTB (CODIGOEMPRESA, CHAVEORIGEM);
create index I_LCTOFISENTANEXORS on LCTOFISENTANEXORS (CODIGOEMPRESA, CHAVELCTOFISENT);
create index I_LCTOFISENTCFOP on LCTOFISENTCFOP (CODIGOEMPRESA, CHAVELCTOFISENT);
create index I_LCTOFISENTCFOPDET on LCTOFISENTCFOPDET (CODIGOEMPRESA, CHAVELCTOFISENT);
create index I_LCTOFISENTCOMPL on LCTOFISENTCOMPL (CODIGOEMPRESA, CHAVELCTOFISENT);
create index I_LCTOFISENTDETMUNICIPIOORIGEM on LCTOFISENTDETMUNICIPIOORIGEM (CODIGOEMPRESA, CHAVELCTOFISENT);
create index I_LCTOFISENTFUNRURALAQUISICAO on LCTOFISENTFUNRURALAQUISICAO (CODIGOEMPRESA, CHAVELCTOFISENT);
create index I_LCTOFISENTRETIDODEBITOFED on LCTOFISENTRETIDODEBITOFED (CODIGOEMPRESA, CHAVEDEBITOFED);
create index I_LCTOFISENTSUBTRIBUT on LCTOFISENTSUBTRIBUT (CODIGOEMPRESA, CHAVELCTOFISENT);
create index I_LCTOFISSAICFECANC on LCTOFISSAICFECANC (CODIGOEMPRESA, CHAVELCTOFISSAI);
create index I_LCTOFISSAICFOP on LCTOFISSAICFOP (CODIGOEMPRESA, CHAVELCTOFISSAI);
create index I_LCTOFISSAICOMPL on LCTOFISSAICOMPL (CODIGOEMPRESA, CHAVELCTOFISSAI);
create index I_LCTOFISSAIDETMUNICIPIOORIGEM on LCTOFISSAIDETMUNICIPIOORIGEM (CODIGOEMPRESA, CHAVELCTOFISSAI);
create index I_LCTOFISSAIDMED on LCTOFISSAIDMED (CODIGOEMPRESA, CHAVELCTOFISSAI);
create index I_LCTOFISSAIECFICMS on LCTOFISSAIECFICMS (CODIGOEMPRESA, CHAVELCTOFISSAI);
create index I_LCTOFISSAIECFISSQN on LCTOFISSAIECFISSQN (CODIGOEMPRESA, CHAVELCTOFISSAI);
create index I_LCTOFISSAIEXPENT on LCTOFISSAIEXPENT (CODIGOEMPRESA, CHAVELCTOFISSAI);
create index I_LCTOFISSAIREDUCAOZICMS on LCTOFISSAIREDUCAOZICMS (CODIGOEMPRESA, CODIGOREDUCAOZ);
create index I_LCTOFISSAIREDUCAOZISSQN on LCTOFISSAIREDUCAOZISSQN (CODIGOEMPRESA, CODIGOREDUCAOZ);
create index I_LCTOFISSAISUBTRIBUT on LCTOFISSAISUBTRIBUT (CODIGOEMPRESA, CHAVELCTOFISSAI);
create index I_LCTOGER on LCTOGER (CODIGOEMPRESA, CHAVELCTOCTB);

create view VESTABHISTORICO as
select CODIGOEMPRESA, CODIGOESTAB, DATAHISTORICO, NOMEESTABCOMPLETO, DATAINICIOATIV, INSCRMUNIC,
  INSCRFEDERAL, TIPOINSCR, INSCRESTAD, CODIGOATIVMUNIC
from ESTABHISTORICO;

create view VESTABHISTORICOATUAL as
select H.CODIGOEMPRESA, H.CODIGOESTAB, H.DATAHISTORICO, H.NOMEESTABCOMPLETO, H.DATAINICIOATIV, H.INSCRMUNIC,
  H.INSCRFEDERAL, H.TIPOINSCR, H.INSCRESTAD, H.CODIGOATIVMUNIC, H.CODIGOMUNIC, H.SIGLAESTADO
from ESTABHISTORICO H
where H.DATAHISTORICO = (select max(U.DATAHISTORICO) from ESTABHISTORICO U
  where U.CODIGOEMPRESA = H.CODIGOEMPRESA and U.CODIGOESTAB = H.CODIGOESTAB);
