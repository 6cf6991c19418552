using Client;
using StandIn;

namespace App;

/// <summary>Starts the game's own servers if the configuration names no others.</summary>
static class GameServers
{
    /// <returns>Null if the game needs no servers or uses those in the configuration.</returns>
    public static IDisposable? Start(AppOptions options)
    {
        if (options.Open is { } window) return StartPreview(window, options.Days);
        return options.Show is null && !AreConfigured() ? StartLocal(options.Days) : null;
    }

    static bool AreConfigured()
    {
        var file = FileUtils.getConfigPath();
        if (!File.Exists(file)) return true; // The launcher reports this.
        var configuration = new ConfigFileParser();
        configuration.parseWithFilePath(file);
        return configuration.getValue(AppConfig.CONFIG_OF_SECTION_SETTING, AppConfig.CONFIG_OF_SERVER_LIST_DOWNLOAD_ADDR).Length > 0;
    }

    static LocalServers StartLocal(int days)
    {
        var folder = FolderFor("server");
        var started = LocalServers.Start(folder, ["--standin", folder, "--attached", "--package", Engine.App.PackageFolder, .. days > 0 ? (string[])["--days", $"{days}"] : []]);
        Engine.App.ConfigurationFile = started.Configuration;
        return started;
    }

    static WindowPreview StartPreview(string window, int days)
    {
        var started = new WindowPreview(window, FolderFor("trial"), days);
        Engine.App.ConfigurationFile = started.Configuration;
        return started;
    }

    /// <summary>The servers' data is next to the client's data folder, not in it, since servers may request files from there.</summary>
    static string FolderFor(string purpose) => $"{Engine.App.DataFolder.TrimEnd('/', '\\')}-{purpose}";
}
