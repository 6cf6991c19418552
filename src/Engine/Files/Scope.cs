using System.Text.RegularExpressions;

namespace Engine;

/// <summary>
/// The parameters of a template while its lines are read. The first line declares them with their default values (<c>$seed=1</c>), and the other
/// lines use them as <c>$seed</c>. <c>$name</c> is always available and contains the name of the node.
/// </summary>
sealed partial class Scope(NodeLine? head, Dictionary<string, string> values)
{
    public static readonly Scope Empty = new(null, []);

    public static Scope Of(NodeLine head, string name, Dictionary<string, string> arguments, Action<string> fail)
    {
        var values = new Dictionary<string, string> { ["name"] = name };
        // A parameter can occur twice on a template's first line: first with its default value, and later as an argument for an included template.
        // Reads the words in reverse order, so that the default value wins.
        foreach (var word in head.Words.Where(static w => w.Key?.StartsWith('$') == true).Reverse()) values[word.Key![1..]] = word.Value;
        foreach (var (key, value) in arguments)
        {
            if (!values.ContainsKey(key)) fail($"{head.Name} has no parameter ${key}.{Spelling.Hint(key, values.Keys)}");
            values[key] = value;
        }
        return new Scope(head, values);
    }

    /// <summary>
    /// Replaces the parameters in a word. If the whole word is <c>$NAME</c> and there is no such parameter, the word stays as it is, since it is the
    /// key of a text.
    /// </summary>
    public NodeToken ReplaceParameters(NodeLine line, NodeToken word)
    {
        if (!word.Text.Contains('$') && word.Arguments.All(a => !a.Text.Contains('$'))) return word;
        // On a template's first line, a word such as $seed=1 contains the parameter's default value. Replaces this value with the current one, so
        // that an included template also receives the current value.
        var given = line == head && word.Key?.StartsWith('$') == true ? values.GetValueOrDefault(word.Key[1..]) : null;
        var value = given ?? ReplaceParameters(word.Value, line, word);
        return new NodeToken
        {
            Text = word.Key is null ? value : $"{word.Key}={value}",
            Row = word.Row,
            Column = word.Column,
            IsQuoted = word.IsQuoted,
            Key = word.Key,
            Value = value,
            Arguments = [.. word.Arguments.Select(a => ReplaceParameters(line, a))],
        };
    }

    string ReplaceParameters(string text, NodeLine line, NodeToken word) => ParameterPattern().Replace(text, match =>
    {
        if (values.TryGetValue(match.Groups[1].Value, out var value)) return value;
        var isTextKey = match.Value == word.Text;
        if (!isTextKey && !word.IsQuoted) line.AddError(word, $"no parameter {match.Value}.{Spelling.Hint(match.Value, values.Keys.Select(k => "$" + k))}");
        return match.Value;
    });

    [GeneratedRegex(@"\$([A-Za-z_]\w*)")]
    private static partial Regex ParameterPattern();
}
