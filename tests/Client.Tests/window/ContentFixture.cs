using Client.Tests.Assets;
using Engine;

namespace Client.Tests.Windows;

/// <summary>Base class for tests with a complete interface and the game's own content, as the build packs it.</summary>
public abstract class ContentFixture : AssetFixture
{
    protected ContentFixture()
    {
        Entry.Node.GetOrAdd<WebLoader>();
        LoadBuiltContent();
        Entry.RunScript(File.ReadAllText(Path.Combine(SourceTree.Top, "content/scripts/Logic.lua")));
        GameLanguageManager.Instance.setLan(ELanguage.EN);
        var isReady = false;
        GameProtoManager.Instance.initAllTables(() => isReady = true, null);
        for (var frame = 0; frame < 300 && !isReady; frame++) World.Step();
        Assert.True(isReady, $"the tables did not load: {string.Join('\n', Errors)}");
        Interface.Build();
        PlatformManager.Instance.initPF(new Node(AndroidBridge.NodeName));
        SetCompletedLessons(static _ => true);
    }
}
