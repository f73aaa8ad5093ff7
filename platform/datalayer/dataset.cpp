/*
 * Gives callers a dataset whose rows, position, order, range and filter live in a TTable that it
 * owns. Fields carry the address of that table, so its lifetime matters more than that of the
 * dataset object: construction by move hands the table on, while assignment refills the one
 * already there. CloneCDS and JuntarCDS build new sets on the table directly; CopiarRegistro goes
 * through fields.
 */
#include "platform/datalayer/dataset.h"

#include <utility>

#include "platform/datalayer/table.h"
#include "platform/rtl/object.h"

TnClientDataSet::TnClientDataSet() : table_(std::make_unique<TTable>()) {}
TnClientDataSet::TnClientDataSet(const std::vector<TFieldDef>& columns) : TnClientDataSet() { CreateDataSet(columns); }
// The source gets a new empty table in exchange, so table_ is not null in either set and the
// source can be used again. Fields taken from the source follow the old table into this set.
TnClientDataSet::TnClientDataSet(TnClientDataSet&& other) noexcept : table_(std::exchange(other.table_, std::make_unique<TTable>())) {}
TnClientDataSet& TnClientDataSet::operator=(TnClientDataSet&& other) noexcept {
  // Takes the contents and not the pointer, because existing fields hold this table's address and
  // would be left pointing to a destroyed one.
  if (this != &other) table_->TakeFrom(*other.table_);
  return *this;
}
// Defined here, where table.h is included, because unique_ptr needs the complete TTable to delete
// it.
TnClientDataSet::~TnClientDataSet() = default;

int TnClientDataSet::FieldCount() const { return table_->ColumnCount(); }

TField TnClientDataSet::Fields(int index) const {
  if (index < 0 || index >= FieldCount()) throw Exception("Não há a coluna de número " + std::to_string(index));
  return {table_.get(), table_->FieldOf(index)};
}

TField TnClientDataSet::FindField(std::string_view name) const { return {table_.get(), table_->FieldOf(name)}; }

TField TnClientDataSet::FieldByName(std::string_view name) const {
  const TField field = FindField(name);
  if (!field.IsBound() && Active()) throw Exception("Não há a coluna \"" + std::string(name) + "\"");
  return field;
}

std::vector<TFieldDef> TnClientDataSet::FieldDefs() const { return table_->Definitions(); }

void TnClientDataSet::CreateDataSet(const std::vector<TFieldDef>& columns) {
  // Ending the load at once, with no NewRow between, leaves the columns without rows.
  table_->StartLoad(columns);
  table_->FinishLoad();
}

void TnClientDataSet::First() { table_->First(); }
void TnClientDataSet::Last() { table_->Last(); }
void TnClientDataSet::Next() { table_->Move(1); }
void TnClientDataSet::Prior() { table_->Move(-1); }
bool TnClientDataSet::Eof() const { return table_->Eof(); }
bool TnClientDataSet::Bof() const { return table_->Bof(); }
int TnClientDataSet::RecordCount() const { return table_->RecordCount(); }
int TnClientDataSet::RecNo() const { return table_->RecNo(); }
int TnClientDataSet::GetBookmark() const { return table_->Bookmark(); }
void TnClientDataSet::GotoBookmark(int bookmark) { table_->GotoBookmark(bookmark); }

void TnClientDataSet::SetIndexFieldNames(std::string_view names, std::string_view descending) { table_->SetOrder(names, descending); }
const std::string& TnClientDataSet::GetIndexFieldNames() const { return table_->OrderText(); }
void TnClientDataSet::SetRange(const TKeyValues& from, const TKeyValues& to) { table_->SetRange(from, to); }
void TnClientDataSet::CancelRange() { table_->CancelRange(); }
bool TnClientDataSet::FindKey(const TKeyValues& values) { return table_->FindKey(values); }
void TnClientDataSet::FindNearest(const TKeyValues& values) { table_->FindNearest(values); }
bool TnClientDataSet::Locate(std::string_view names, const TKeyValues& values) { return table_->Locate(names, values); }
void TnClientDataSet::SetFilter(std::string_view condition) { table_->SetFilter(condition); }
const std::string& TnClientDataSet::GetFilter() const { return table_->FilterText(); }
// The link is made to the master's table. A new result assigned to the master goes into that same
// table, so the link need not be set again.
void TnClientDataSet::SetMaster(const TnClientDataSet& master, std::string_view fields) { table_->SetMaster(*master.table_, fields); }

void TnClientDataSet::Edit() { table_->Edit(); }
void TnClientDataSet::Append() { table_->Append(); }
void TnClientDataSet::Post() { table_->Post(); }
void TnClientDataSet::Cancel() { table_->Cancel(); }
void TnClientDataSet::Delete() { table_->Delete(); }

void TnClientDataSet::AppendRecord(const std::vector<Variant>& values) {
  // Checked before Append, so that a record with too many values leaves no unfinished row behind.
  // Fewer values are allowed; they fill the columns from the left.
  if (values.size() > static_cast<std::size_t>(FieldCount())) throw Exception("O registro tem mais valores que colunas");
  Append();
  for (std::size_t i = 0; i < values.size(); ++i) Fields(static_cast<int>(i)).SetValue(values[i]);
  Post();
}

void TnClientDataSet::EmptyDataSet() { table_->Clear(); }
int TnClientDataSet::GetSavePoint() { return table_->GetSavePoint(); }
void TnClientDataSet::RestoreSavePoint(int save_point) { table_->RestoreSavePoint(save_point); }

TnClientDataSet CloneCDS(const TnClientDataSet& source) {
  TnClientDataSet copy;
  copy.Table().CopyFrom(source.Table());
  return copy;
}

TnClientDataSet JuntarCDS(TnClientDataSet& rows, TnClientDataSet& others, std::string_view key) {
  // FindKey compares the leading fields of the order, so the key must be the order of others
  // before the walk starts.
  others.SetIndexFieldNames(key);
  std::vector<TFieldDef> columns = rows.FieldDefs();
  std::vector<int> further;
  for (int i = 0; i < others.FieldCount(); ++i) {
    const TField field = others.Fields(i);
    // A name that both sets have is taken from rows alone. With rows of A and B and others of A
    // and C, the result has A, B and C, and further holds just 1, the place of C in others.
    if (rows.FindField(field.FieldName()).IsBound()) continue;
    further.push_back(i);
    columns.push_back({field.FieldName(), field.DataType(), field.Size()});
  }
  std::vector<TField> key_fields;
  // The fields are looked up once, before the walk; each reads whatever row is current when
  // Value() is called.
  for (const auto& name : StrToStrArray(key)) key_fields.push_back(rows.FieldByName(Trim(name)));

  TnClientDataSet joined;
  TTable& table = joined.Table();
  // Rows go straight into the table between StartLoad and FinishLoad, without an Append and Post
  // for each.
  table.StartLoad(columns);
  TKeyValues values(key_fields.size());
  // The walk moves both sets: rows ends past its last row, and others stays on the last partner
  // found. A caller that goes on using them must position them again.
  for (rows.First(); !rows.Eof(); rows.Next()) {
    for (std::size_t i = 0; i < values.size(); ++i) values[i] = key_fields[i].Value();
    // Tested before NewRow, so a row without a partner leaves nothing to take back.
    if (!others.FindKey(values)) continue;
    // Both pointers are taken anew for each row, and only after FindKey has moved others to the
    // partner.
    const TCell* row = rows.Table().Current();
    const TCell* partner = others.Table().Current();
    const TRow to = table.NewRow();
    int column = 0;
    for (; column < rows.FieldCount(); ++column) to[column] = table.CopyCell(column, row[column]);
    // The count goes on from the loop above, because the further columns were added behind those
    // of rows in this same sequence.
    for (const int from : further) {
      to[column] = table.CopyCell(column, partner[from]);
      ++column;
    }
  }
  table.FinishLoad();
  return joined;
}

// The columns of target lead: one that source lacks keeps its value, and one that only source has
// is passed over. The edit is neither begun nor posted here, so the caller calls Edit or Append
// before and Post after.
void CopiarRegistro(const TnClientDataSet& source, TnClientDataSet& target) {
  for (int i = 0; i < target.FieldCount(); ++i) {
    const TField to = target.Fields(i), from = source.FindField(to.FieldName());
    if (from.IsBound()) to.SetValue(from.Value());
  }
}
