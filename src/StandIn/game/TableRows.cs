namespace StandIn;

/// <summary>Finds rows that must exist in a data table.</summary>
static class TableRows
{
    /// <summary>Returns a row that a client has asked for. Refuses the request if there is none.</summary>
    public static TRow GetOrRefuse<TTable, TRow>(this Table<TTable, TRow> table, int id) where TTable : Table<TTable, TRow> where TRow : TableRow =>
        table.FindById(id) ?? throw new Refusal(Refusal.Failed);

    /// <summary>Returns a row that other data refers to. Throws if there is none.</summary>
    public static TRow GetRequired<TTable, TRow>(this Table<TTable, TRow> table, int id) where TTable : Table<TTable, TRow> where TRow : TableRow =>
        table.FindById(id) ?? throw new InvalidDataException($"{typeof(TTable).Name} has no row {id}");
}
