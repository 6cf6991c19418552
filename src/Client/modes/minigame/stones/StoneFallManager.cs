/*
 * Keeps the data of the current stone game and links it with the open window. CreateStoneData has
 * to run first, as it sets the data that the methods for stones, speed and movement use. Effects
 * on the window go through m_stoneWnd, which is looked up on each use, and do nothing while no
 * such window is found.
 */
namespace Client;

/// <summary>Applies the effects of falling stones to the current game and its window.</summary>
public sealed class StoneFallManager : BaseManager<StoneFallManager>
{
    StoneFallData m_data = null!;

    public StoneFallManager() => regist<StoneFallWnd>(WndNameDefine.STONEFALL_WND);

    static StoneFallWnd? m_stoneWnd => PopWindowManager.Instance.getWndByname(WndNameDefine.STONEFALL_WND) as StoneFallWnd;

    public StoneFallData CreateStoneData(int level) => m_data = new StoneFallData(level);

    public void AddStone(StoneData stone) => m_data.AddStone(stone);
    public void RemoveStone(StoneData stone) => m_data.RemoveStone(stone);
    public bool NeedCreateStone() => m_data.NeedCreateStone();
    /// <summary>
    /// The lower limit of 0 keeps stones from rising if an effect makes p_fallSpeed negative.
    /// </summary>
    public float GetStoneFallSpeed() => Math.Max(0, m_data.p_fallSpeed * m_data.SpeedFactor);
    /// <summary>
    /// Dividing stretches the interval: at the initial factor of 0.5, a base of 0.8 seconds becomes
    /// 1.6.
    /// </summary>
    public float getStoneAddTime() => m_data.p_stoneaddtime / m_data.SpeedFactor;

    /// <summary>Returns the position to which the player moves in this frame.</summary>
    public Vector3 RoleMoveFunc(Vector3 position, StoneMoveDirection direction)
    {
        var distance = Math.Max(0, m_data.m_movespeed) * World.Current.Clock.Delta;
        var range = MiniGameDefance.Value(MiniGameDefance.STONE_RANGE);
        return new Vector3(Math.Clamp(position.X + (direction == StoneMoveDirection.Left ? -distance : distance), -range, range), position.Y, 0);
    }

    public void RoleIsAttack() => m_stoneWnd?.RoleIsAttack();
    public float getRoleHeight() => m_stoneWnd?.getRoleHeight() ?? 0;

    public void UsePropertyStone()
    {
        m_stoneWnd?.ClearAllStone();
        m_stoneWnd?.UseStoneEffect();
    }

    public void AddStoneEffect() => m_stoneWnd?.AddDefanceEffect();
    public void RemoveStoneEffect() => m_stoneWnd?.RemoveDefanceEffect();
}
