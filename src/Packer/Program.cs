using System.Text.RegularExpressions;
using Packer;

if (args is not [var top, var target])
{
    Console.Error.WriteLine("usage: Packer SOURCES TARGET\nPacks the content in the folder SOURCES into TARGET/package and TARGET/server.");
    return 2;
}

var sources = new Sources(top);
var stampFile = Path.Combine(target, "content.stamp");
var stamp = sources.Fingerprint();
if (File.Exists(stampFile) && File.ReadAllText(stampFile) == stamp) return 0;

Engine.Log.ToConsole = false;
var pack = ContentPack.Make(sources);
new ContentFolders(target).Write(pack, sources);
foreach (var fault in pack.Errors) Console.Error.WriteLine(Shown(fault));
if (pack.Errors.Count > 0) return 1;
return FileUtils.saveFile(stampFile, stamp) ? 0 : 1;

// Converts "file:row:column: message" to the format that builds and editors understand.
string Shown(string fault) => Regex.Match(fault, @"^([^:]+):(\d+)(?::(\d+))?: (.*)$", RegexOptions.Singleline) is { Success: true } parts
    ? $"{Path.Combine(sources.Top, parts.Groups[1].Value)}({parts.Groups[2]},{(parts.Groups[3].Success ? parts.Groups[3].Value : "1")}): error PACK001: {parts.Groups[4]}"
    : $"error PACK001: {fault}";
