using System.Text.RegularExpressions;

namespace Client;

/// <summary>Finds the keys of texts that code and templates name outright.</summary>
static partial class TextKeys
{
    /// <summary>Every key below a folder of the sources, with its file and line.</summary>
    public static IEnumerable<(string Place, string Key)> Find(string top, string folder)
    {
        foreach (var file in Directory.EnumerateFiles(Path.Combine(top, folder), "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            var form = Path.GetExtension(file) switch { ".cs" => InCode(), ".ui" => InTemplate(), _ => null };
            if (form is null) continue;
            foreach (var (i, line) in File.ReadLines(file).Index())
                foreach (Match match in form.Matches(line))
                    yield return ($"{Path.GetRelativePath(top, file).Replace('\\', '/')}:{i + 1}", match.Groups[1].Value + match.Groups[2].Value);
        }
    }

    /// <summary>
    /// What is asked for as a text, and all that is called like one. A key that is put together shows only when the game runs.
    /// </summary>
    [GeneratedRegex("""(?:getLanStr|getLanStrNoProcArabic|WithLanguageKey|DialogTexts\.Text)\("(\w+)"[,)]|"([A-Z0-9_]+_STR)["]""")]
    private static partial Regex InCode();

    /// <summary>Parameters begin with a small letter.</summary>
    [GeneratedRegex(""" \$([A-Z]\w+)""")]
    private static partial Regex InTemplate();
}
