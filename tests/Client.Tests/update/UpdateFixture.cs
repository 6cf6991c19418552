using Client.Tests.Launcher;
using Engine;

namespace Client.Tests.Update;

public abstract class UpdateFixture : LauncherFixture
{
    protected UpdateFixture()
    {
        VersionManagerV2.Restore();
        WebCall.Transport = Server;
        Configure("NEED_UPDATE=1;", $"CONFIG_OF_COMPARE_VERSION_URL={ContentServer.Address}/version;", $"CONFIG_OF_DEFAULT_CDN_URL={ContentServer.Address};");
    }

    protected ContentServer Server { get; } = new();
    protected static VersionManagerV2 Manager => VersionManagerV2.Instance;

    /// <summary>The files in the save folder, each as "path=text". Leaves out file lists and unfinished downloads.</summary>
    protected static string Content => DescribeFiles(FileUtils.getSaveFilePath());

    protected static void InstallContent(string version, params (string Name, string Text)[] content)
    {
        foreach (var (name, text) in content) FileUtils.saveFile(Path.Combine(App.PackageFolder, name.TrimEnd('+')), text);
        ContentServer.ListOf(version, content).saveTo(Path.Combine(App.PackageFolder, "files.json"));
    }

    protected void Update()
    {
        Start();
        WaitFor(() => Launcher.State >= LauncherState.ELoadAssembly);
    }

    protected void RestartProgram(bool isDone = true)
    {
        foreach (var node in World.RootNodes.ToArray()) node.DestroyNow();
        VersionManagerV2.ForceDestroy();
        ConfigFileParser.Restore();
        Server.Requests.Clear();
        Start();
        if (isDone) WaitFor(() => Launcher.State >= LauncherState.ELoadAssembly);
    }

    /// <summary>Waits in real time, since unpacking an archive does not depend on the game's clock.</summary>
    protected void WaitFor(Func<bool> isReached)
    {
        var end = DateTime.UtcNow.AddMinutes(2);
        while (!isReached() && DateTime.UtcNow < end)
        {
            World.Step();
            Thread.Sleep(1);
        }
        Assert.True(isReached(), $"timed out in state {Manager.State} {Manager.Error}: {string.Join('\n', Errors)}");
    }

    internal static string DescribeFiles(string folder) => string.Join(' ', Directory.GetFiles(folder, "*", SearchOption.AllDirectories)
        .Select(file => (Name: Path.GetRelativePath(folder, file).Replace('\\', '/'), File: file)).Where(file => !file.Name.Contains("files.json") && !file.Name.StartsWith("Tmp"))
        .Select(file => $"{file.Name}={File.ReadAllText(file.File)}").Order(StringComparer.Ordinal));
}
