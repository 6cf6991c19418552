namespace Proto;

/// <summary>
/// Declares that a field refers to values of another table. In a list, only some positions contain references: every Step-th position, starting at
/// From and ending below Before. In a list of lists, this applies to each inner list.
/// </summary>
/// <param name="Targets">One or more table names, separated by "|". One of these tables contains the value.</param>
/// <param name="TargetField">The field of the other table that contains the value, usually the ID.</param>
public sealed partial record TableReference(
    string Table, string Field, string Targets, string TargetField, int From, int Before, int Step)
{
    public bool Covers(int index) => index >= From && index < Before && (index - From) % Step == 0;
}
