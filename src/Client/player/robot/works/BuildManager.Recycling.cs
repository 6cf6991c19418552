namespace Client;

public sealed partial class BuildManager
{
    const int ShareRow = 7;

    /// <summary>Returns the share of the energy for its levels that a dismantled robot gives back.</summary>
    public float getDecRecate() => robot_common_proto.Instance.FindById(ShareRow) is { } row ? row.defaultvalue[0] / 1000f : 0;

    /// <summary>Returns the total energy for raising a robot to a level.</summary>
    public int getAllexpwithLevel(int level) => Enumerable.Range(1, Math.Max(0, level - 1)).Sum(step => robot_level_proto.Instance.FindById(step)?.exp ?? 0);

    /// <summary>Opens the robots in the bag if the player has the robot works.</summary>
    public void OpenBuildBagWnd()
    {
        if (Works is null) FlyWordManager.Instance.showSystemTipsWithLanguageKey("JUMP_OPENBUILD_STR");
        else PopWindowManager.Instance.open(WndNameDefine.ITEM_WND, [ItemTabType.Robot]);
    }

    /// <summary>Shows the chips and the energy from dismantled robots.</summary>
    public void recv_robot_decompose_success_s2c(robot_decompose_success_s2c msg)
    {
        SoundManager.Instance.playUIEffectSound("fenjie.mp3");
        var energy = new ItemVo();
        energy.initDataByProtoId(ResourceTypeDefine.ENERGY, msg.return_energy, 0);
        var rewards = new BoxSuccessWndData((int)RewardGetDefine.RewardGetType.FROM_USEROBOT, null);
        rewards.AddItemList([.. msg.return_ics.Select(static chip => new ItemVo().GetItemFromIc(chip)), energy]);
        PopWindowManager.Instance.OpenWithCloseCallBack(WndNameDefine.BOX_REWARD_SUCCESS_WND, static _ => { }, [rewards]);
        Event.DECROBOT_SUC.Publish();
    }
}
