using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Settings;

public sealed class LanguageWndTests : WindowFixture
{
    [Fact]
    public void Languages_are_listed_in_their_configured_order()
    {
        LoadTable(new mutil_language_setting(), Samples.TableText([Language(1, 3), Language(2, 1), Language(7, 2)]));
        PlatformManager.Instance.initPF(new Node(AndroidBridge.NodeName));
        Windows.open(WndNameDefine.LANGUAGE_SETTING_WND_NAME);
        Settle();
        Assert.True(Errors.Count == 0, string.Join("\n", Errors));
        Assert.Equal([2, 7, 1], Windows.getWndByname(WndNameDefine.LANGUAGE_SETTING_WND_NAME)!.Node.GetAll<QorGridList>().Single().getDatas().Cast<int>());
    }

    static mutil_language_settingItem Language(int id, int order) => new() { id = $"{id}", name = $"{id}", order = order, isopen = 1 };
}
