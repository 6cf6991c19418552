/*
 * Changes one piece of saved data after another, throws away preferences that have not been
 * written yet, and checks that each change can still be read. The table pairs an action with its
 * check. The loop runs the pairs in order on one shared edition, so a later case starts with
 * whatever the earlier ones left behind.
 */
using Engine;

namespace Client.Tests.Platform;

/// <summary>Some data on the device must be saved immediately, since the process may be killed at any time.</summary>
public sealed class KilledGameTests : EditionFixture
{
    [Fact]
    public void Receipts_account_and_progress_survive_a_killed_process()
    {
        CreateEdition("Test");
        // The charge server gives no clear answer, so the order must be kept.
        WebResponse = "";
        // The device ID is read before the first discard, so its case needs no action: this read
        // must already have saved it.
        var (shop, device, settings) = (Entry.Node.Add<IAPHelper>(), SystemInfo.DeviceId, new SettingData());
        (string What, Action Happens, Func<bool> IsKept)[] cases =
        [
            ("paid order", () => shop.ProvideContentWithOrder("o1###p1###receipt"), static () => StringUtils.GetStringArray(IAPHelper.SAVE_KEY_ORDER_INFO).Length == 1),
            ("purchase in progress", () => shop.saveLastState(), shop.loadLastState),
            ("device ID of a guest account", static () => { }, () => SystemInfo.DeviceId == device),
            ("progress in the prologue", static () => PrologueProgress.Pass(PrologueProgress.Film), static () => PrologueProgress.IsPast(PrologueProgress.Film)),
            ("opening story", SettingManager.Instance.SetNewGuideScenarioOver, SettingManager.Instance.IsNewGuideScenarioOver),
            ("reminders", static () => SettingManager.Instance.setNotifType(SettingDefine.NotifKey.API_PUSH, 2), static () => SettingManager.Instance.getNotifType(SettingDefine.NotifKey.API_PUSH) == 2),
            ("battle speed", () => settings.setBattleSpeedTag(2), () => settings.getBattleSpeed() == 2),
        ];
        foreach (var (what, happens, isKept) in cases)
        {
            happens();
            // Without this step, the checks would also pass for values that are only held in
            // memory.
            DiscardUnsavedPreferences();
            Assert.True(isKept(), $"lost: {what}");
        }
    }
}
