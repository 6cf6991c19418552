namespace Shared;

/// <summary>The keys and values in one section of a configuration file, in the order in which the keys first appeared.</summary>
public sealed class SectionInfo
{
    public OrderedDictionary<string, string> m_infoDict { get; } = [];
}

/// <summary>
/// Reads the settings of this build, and the texts that are shown before the tables are loaded. In the files, a section begins with a line like
/// "[NAME]", and contains lines like "key=value;". Lines that begin with "#" are comments.
/// </summary>
[NotForScripts]
public sealed class ConfigFileParser(string m_sectionBMark = "[", string m_sectionEMark = "]", string m_recordEMark = ";", string m_commentMark = "#")
{
    readonly Dictionary<string, SectionInfo> m_fileContent = [];

    public static ConfigFileParser Instance { get; private set; } = new();

    /// <summary>Empties the configuration for tests, which start the game many times in one process.</summary>
    internal static void Restore()
    {
        Instance = new ConfigFileParser();
        NetworkAccess.Reset();
    }

    /// <summary>Reads the text of a configuration file. If a section contains the same key several times, the last value counts.</summary>
    /// <param name="file">The file name for error messages.</param>
    public void parseWithFileContent(string content, string file = AppConfig.CONGIF_OF_FILE_PATH) =>
        Parse(content.TrimStart('\uFEFF').Replace("\r\n", "\n").Split('\n'), file);

    /// <summary>Reads a configuration file from disk. Ignores spaces at the beginning and end of its lines.</summary>
    [NotForScripts]
#pragma warning disable RS0030 // The servers and the packer read configurations outside the game's folders.
    public void parseWithFilePath(string filePath) => Parse(File.ReadLines(filePath).Select(line => line.Trim()), filePath);
#pragma warning restore RS0030

    public string getValue(string section, string key)
    {
        var value = m_fileContent.GetValueOrDefault(section)?.m_infoDict.GetValueOrDefault(key, "") ?? "";
        var isShaped = section == AppConfig.CONFIG_OF_SECTION_MESSAGE && AppConfig.Language == ELanguage.AR;
        return isShaped ? ArabicText.Normalize(value) : value;
    }

    public string[]? getAll(string section) => m_fileContent.GetValueOrDefault(section)?.m_infoDict.Values.ToArray();

    internal IEnumerable<KeyValuePair<string, string>> Records(string section) => m_fileContent.GetValueOrDefault(section)?.m_infoDict.AsEnumerable() ?? [];

    public void addValue(string section, string key, string value) => Section(section).m_infoDict[key] = value;

    public void deleteSection(string section) => m_fileContent.Remove(section);

    public void replaceStr(string section, string oriStr, string newStr)
    {
        if (!m_fileContent.TryGetValue(section, out var found)) return;
        foreach (var (key, value) in found.m_infoDict.Where(record => record.Value.Contains(oriStr)).ToArray())
            found.m_infoDict[key] = value.Replace(oriStr, newStr);
    }

    SectionInfo Section(string name)
    {
        if (!m_fileContent.TryGetValue(name, out var section)) m_fileContent[name] = section = new SectionInfo();
        return section;
    }

    void Parse(IEnumerable<string> lines, string file)
    {
        SectionInfo? section = null;
        var number = 0;
        foreach (var line in lines)
        {
            number++;
            if (line.Length == 0 || line.StartsWith(m_commentMark, StringComparison.Ordinal)) continue;
            if (line.StartsWith(m_sectionBMark, StringComparison.Ordinal) && line.EndsWith(m_sectionEMark, StringComparison.Ordinal))
            {
                section = Section(line[m_sectionBMark.Length..^m_sectionEMark.Length]);
            }
            else if (section is null || !TryAddEntry(section, line))
            {
                Log.Error($"{file}({number}): \"{line.Replace("\r", "\\r")}\" is neither a section nor a record; the rest of the file is ignored");
                return;
            }
        }
    }

    bool TryAddEntry(SectionInfo section, string line)
    {
        var equals = line.IndexOf('=');
        if (equals < 0 || !line.EndsWith(m_recordEMark, StringComparison.Ordinal)) return false;
        section.m_infoDict[line[..equals].Trim()] = line[(equals + 1)..^m_recordEMark.Length].Trim();
        return true;
    }
}
