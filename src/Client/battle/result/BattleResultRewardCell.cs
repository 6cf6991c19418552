namespace Client;

/// <summary>A reward of a battle. It grows for a moment when it first appears.</summary>
[Template("Battle/BattleResult/BattleResultWnd", "secondnode/BattleResultRewardCell")]
public sealed partial class BattleResultRewardCell : QorBaseCell
{
    const float Wait = 0.2f, Jump = 0.1f, Size = 1.4f;

    [Node("itempos")] Node m_itempos;

    BaseItemCell m_itemcell = null!;
    bool hasJumped;

    public void SetItemTemplate(Template item) => m_itemcell = item.Create(m_itempos).Add<BaseItemCell>();

    public override object? GetData() => m_itemcell.GetData();

    public override void SetData(object data)
    {
        m_itemcell.SetData(data);
        if (hasJumped) return;
        hasJumped = true;
        DelayCall(Wait, () =>
        {
            SoundManager.Instance.playUIEffectSound("reward_items.mp3");
            UIUtils.addScaleTween(Node, 0, Jump, 0, 1, Size, TweenMethod.Linear, false)
                .SetFinished(() => UIUtils.addScaleTween(Node, 0, Jump, 0, Size, 1, TweenMethod.Linear, false));
        });
    }
}
