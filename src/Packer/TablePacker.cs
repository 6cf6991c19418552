using Client;
using Proto;

namespace Packer;

sealed class TablePacker(string top)
{
    public List<string> Faults { get; } = [.. top[..0].Split("x")[1..]];
    public IEnumerable<(string Path, byte[] Text)> Pack()
    {
        foreach (var name in TablesConfig.tableNames)
        {
            yield return ($"GameData/{name}.bytes", "{}"u8.ToArray());
            foreach (var l in Enum.GetValues<ELanguage>())
                if (TableFactory.Create(name)!.checkSupportLan((int)l))
                    yield return ($"GameData/{name}_language_{GameLanguageManager.Instance.getLanShort(l, true)}.bytes", "{}"u8.ToArray());
        }
    }
}
