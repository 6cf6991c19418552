using System.Text.RegularExpressions;

namespace Shared;

/// <summary>Finds the text keys that appear literally in code and templates.</summary>
static partial class TextKeys
{
    /// <summary>Returns all text keys in a folder of the sources, each with its file and line.</summary>
    public static IEnumerable<(string Place, string Key)> Find(string top, string folder)
    {
        foreach (var file in Directory.EnumerateFiles(Path.Combine(top, folder), "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            var form = Path.GetExtension(file) switch { ".cs" => CodePattern(), ".ui" => TemplatePattern(), _ => null };
            if (form is null) continue;
            foreach (var (i, line) in File.ReadLines(file).Index())
                foreach (Match match in form.Matches(line))
                    yield return ($"{Path.GetRelativePath(top, file).Replace('\\', '/')}:{i + 1}", match.Groups[1].Value + match.Groups[2].Value);
        }
    }

    /// <summary>
    /// Matches the text keys in calls that return texts, and all strings that end in _STR, as most text keys do. Keys that are put together at
    /// runtime cannot be found.
    /// </summary>
    [GeneratedRegex("""(?:getLanStr|getLanStrNoProcArabic|WithLanguageKey|DialogTexts\.Text)\("(\w+)"[,)]|"([A-Z0-9_]+_STR)["]""")]
    private static partial Regex CodePattern();

    /// <summary>Matches text keys in templates. Text keys begin with a capital letter, unlike the parameters of templates.</summary>
    [GeneratedRegex(""" \$([A-Z]\w+)""")]
    private static partial Regex TemplatePattern();
}
