namespace Proto;

/// <summary>
/// A field that holds values of another table. In a list only some places may: every Step-th one from From up
/// to Before; in a list of lists the places are those of each inner list.
/// </summary>
/// <param name="Targets">One or several table names, separated by "|": the value is in one of them.</param>
/// <param name="TargetField">The field that holds the value there, usually the id.</param>
public sealed partial record TableReference(
    string Table, string Field, string Targets, string TargetField, int From, int Before, int Step)
{
    /// <summary>Whether this place of a list holds such a value.</summary>
    public bool Covers(int place) => place >= From && place < Before && (place - From) % Step == 0;
}
