namespace Client;

/// <summary>Technical helpers for the whole client. This file: sorting and archives.</summary>
public static partial class UtilsGame
{
    /// <summary>Sorts a list by swapping neighbours for which the function returns true. Equal items keep their order.</summary>
    public static void bubblesort<T>(IList<T> data, Func<T, T, bool> sortfun)
    {
        var swapped = true;
        while (swapped)
        {
            swapped = false;
            for (var i = 1; i < data.Count; i++)
            {
                if (!sortfun(data[i - 1], data[i])) continue;
                (data[i - 1], data[i]) = (data[i], data[i - 1]);
                swapped = true;
            }
        }
    }

    [NotForScripts]
    public static void DecompressToDirectory(string targetPath, string zipFilePath, byte[] procBuff)
    {
        if (!Disk.Exists(zipFilePath))
        {
            LoggerHelper.Error("Zip不存在: " + zipFilePath);
            return;
        }
        using var file = Disk.Read(zipFilePath);
        DecompressToDirectory(file, targetPath, procBuff);
    }

    [NotForScripts]
    public static void DecompressToDirectory(Stream source, string targetPath, byte[] procBuff) =>
        ZipFolder.Unpack(source, targetPath, procBuff);

    [NotForScripts]
    public static void CompressDirectory(string sourcePath, string outputFilePath, int zipLevel) =>
        Disk.Replace(outputFilePath, file => CompressDirectory(file, sourcePath, zipLevel));

    [NotForScripts]
    public static void CompressDirectory(Stream target, string sourcePath, int zipLevel) =>
        ZipFolder.Pack(target, sourcePath, zipLevel);
}
