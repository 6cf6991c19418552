using static Shared.ItemAttrKey;

namespace Client;

public sealed partial class ItemVo
{
    /// <summary>Whether the player can use the item now. Never true while the reward popup is open.</summary>
    public bool getIsCanUseable() =>
        !getIsProtoData() && getValueInt32(ITEM_ATTR_CANUSE) == 1 && !PopWindowManager.Instance.isOpen(WndNameDefine.BOX_REWARD_SUCCESS_WND);
}
