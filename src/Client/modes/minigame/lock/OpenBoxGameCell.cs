/*
 * Draws a part of the lock as an arc and colours it by whether the part is open. The angles are
 * applied once, when the cell gets its data; after that, only the colour follows p_iscomplete,
 * which taps change in the shared data.
 */
using System.Collections;

namespace Client;

/// <summary>An arc-shaped part of the lock in the lock-picking game.</summary>
[Template("MiniGame/OpenBoxGameWnd", "Prefabs")]
public sealed partial class OpenBoxGameCell : NewQorBaseCell<OpenBoxItemData>
{
    const float BlinkInterval = 0.1f;

    static readonly Color m_normalColor = Color.Parse("FFF59D"), m_sucColor = Color.Parse("98EA99"), m_failColor = Color.Parse("EF2656");

    [Node(".")] UISprite m_ItemSp;

    protected override void initCell()
    {
        // Adds to the current rotation, so running this twice would turn the arc twice. A part
        // with start 30 and width 90 is turned by 30 degrees and filled to 0.25.
        Node.LocalRotation *= Angles.ToRotation(new Vector3(0, 0, m_data.p_startRotate));
        m_ItemSp.FillAmount = m_data.FillAmount();
        UpdateChooseItem();
    }

    public void UpdateChooseItem() => m_ItemSp.Color = m_data.p_iscomplete ? m_sucColor : m_normalColor;

    /// <summary>Called for all parts after each tap. Parts that are still closed blink red.</summary>
    public void ShowTapResult() => StartCoroutine(UpdateChangeItem());

    IEnumerator UpdateChangeItem()
    {
        if (m_data.p_iscomplete)
        {
            m_ItemSp.Color = m_sucColor;
            yield break;
        }
        m_ItemSp.Color = m_failColor;
        yield return new Wait(BlinkInterval);
        UpdateChooseItem();
        yield return new Wait(BlinkInterval);
        // Another tap may have opened the part during the waits, and an open part must not turn
        // red.
        if (m_data.p_iscomplete) yield break;
        m_ItemSp.Color = m_failColor;
        yield return new Wait(BlinkInterval);
        UpdateChooseItem();
    }
}
