using StandIn;

namespace App;

static class GameServers
{
    /// <summary>Whether the configuration file contains the address of a server list. If not, the game uses its own local servers.</summary>
    public static bool AreConfigured()
    {
        var file = FileUtils.getConfigPath();
        if (!File.Exists(file)) return true; // The launcher reports the missing file.
        var configuration = new ConfigFileParser();
        configuration.parseWithFilePath(file);
        return configuration.getValue(AppConfig.CONFIG_OF_SECTION_SETTING, AppConfig.CONFIG_OF_SERVER_LIST_DOWNLOAD_ADDR).Length > 0;
    }

    public static LocalServers StartLocal(int days)
    {
        var folder = FolderFor(Engine.App.DataFolder);
        var started = LocalServers.Start(folder, ["--standin", folder, "--attached", "--package", Engine.App.PackageFolder, .. days > 0 ? (string[])["--days", $"{days}"] : []]);
        Engine.App.ConfigurationFile = started.Configuration;
        return started;
    }

    public static WindowPreview StartPreview(string window, int days)
    {
        var started = new WindowPreview(window, days);
        Engine.App.ConfigurationFile = started.Configuration;
        return started;
    }

    /// <summary>
    /// Returns the folder for the data of the local servers. This folder is outside the client's data folder, because any server can ask the client
    /// to upload log files from the client's data folder, and must not get the data of the local servers.
    /// </summary>
    public static string FolderFor(string data) => $"{data.TrimEnd('/', '\\')}-server";
}
