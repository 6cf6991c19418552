using System.Linq;
using System.Text.RegularExpressions;

namespace Generators;

/// <summary>Declares that a field contains IDs of rows in other tables.</summary>
internal sealed class TableReference
{
    static readonly Regex pattern = new(@"^(\w+(?:\|\w+)*)(?:\.(\w+))?(\[(-?\d*)(?:(:)(\d*)(?::(\d*))?)?\])?$");

    public readonly string[] Tables;

    /// <summary>The field of the referenced tables in which the value is looked up.</summary>
    public readonly string Field;

    /// <summary>For lists: the range of the elements that contain IDs. The element at EndIndex is not part of the range.</summary>
    public readonly int FirstIndex, EndIndex = int.MaxValue, Step = 1;

    public readonly Token Place;

    TableReference(Token token, Match match)
    {
        Place = token;
        Tables = match.Groups[1].Value.Split('|').ToArray();
        Field = match.Groups[2].Success ? match.Groups[2].Value : "id";
        if (!match.Groups[3].Success) return;
        FirstIndex = Number(match.Groups[4], 0);
        EndIndex = match.Groups[5].Success ? Number(match.Groups[6], int.MaxValue) : FirstIndex + 1;
        Step = Number(match.Groups[7], 1);
    }

    public static TableReference? Read(Token word)
    {
        var match = pattern.Match(word.Text);
        return match.Success && match.Groups[3].Value != "[]" ? new TableReference(word, match) : null;
    }

    static int Number(Group group, int otherwise) => int.TryParse(group.Value, out var number) ? number : otherwise;
}
