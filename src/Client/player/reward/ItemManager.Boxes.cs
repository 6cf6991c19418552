/*
 * Registers the two reward box windows, one by its class and the other through a function that
 * creates it and passes its data on directly.
 */
namespace Client;

public sealed partial class ItemManager
{
    static void RegisterBoxes()
    {
        regist<CommonBoxRewardWnd>(WndNameDefine.COMMON_BOX_REWARD_WND_NAME);
        PopWindowManager.Instance.registFunc(WndNameDefine.COMMON_BOX_REWARD_WND_WITH_RANDOM_NAME, OpenCommonBoxRewardRandomWnd, static _ => { });
    }

    /// <param name="list">The type of box, and an array of parameters for its script.</param>
    static CommonBoxRewardWithRandomWnd OpenCommonBoxRewardRandomWnd(Template[] templates, object?[]? list)
    {
        var window = templates[0].Create(UIManager.Instance.wndLayer).Add<CommonBoxRewardWithRandomWnd>();
        // The second template is the item cell. A list without a leading int gives type 0.
        window.SetData(templates[1], list is [int type, ..] ? type : 0, list is [_, object?[] parameters, ..] ? parameters : []);
        return window;
    }
}
