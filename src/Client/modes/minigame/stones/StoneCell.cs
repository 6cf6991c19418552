/*
 * Drops an object from Y 375 at the speed that all objects share, and tells its owner through two
 * callbacks how far it has come. Near the ground the trigger callback runs in every frame, so it
 * must itself decide whether the player catches the object. Below Y -375 the object stops and the
 * destroy callback runs once.
 */
namespace Client;

/// <summary>Shows a falling object, and moves it down.</summary>
[Template("MiniGame/StoneCell")]
public sealed partial class StoneCell : NewQorBaseCell<StoneData>
{
    const float topPosition = 375, bottomPosition = -375, distance = 40;
    const int MaxAttempts = 100, BackgroundMargin = 90;

    [Node] UISprite iconSp;
    [Node("iconSp/BgSp")] UISprite bgSp;

    Action<StoneCell>? m_destroyFunc, m_TriggerFunc;
    bool startmove;

    public StoneData GetStoneData() => m_data;
    public int getSpWidth() => iconSp.Width;

    public void setDestory(Action<StoneCell> callback) => m_destroyFunc = callback;
    public void setTrigger(Action<StoneCell> callback) => m_TriggerFunc = callback;

    protected override void initCell()
    {
        (iconSp.SpriteName, bgSp.SpriteName) = (m_data.resstr ?? "", m_data.bgstr ?? "");
        ReSetPosition();
        iconSp.SetSize(0, 0);
        // Reads the icon's width, so the icon must be sized first. Using the width for both sides
        // makes the background square.
        bgSp.SetSize(iconSp.Width + BackgroundMargin, iconSp.Width + BackgroundMargin);
    }

    public void ReSetPosition()
    {
        Node.LocalPosition = new Vector3(getRangePosition(), topPosition, 0);
        startmove = true;
    }

    public void SetX(float x) => Node.LocalPosition = Node.LocalPosition with { X = x };

    /// <summary>Returns a random X position for a new object, away from objects that have just started to fall.</summary>
    public float getRangePosition()
    {
        var range = MiniGameDefance.Value(MiniGameDefance.STONE_RANGE);
        var x = 0f;
        // Gives up after 100 draws and keeps the last position, even if it is near another object,
        // so a crowded top cannot cause an endless loop.
        for (var draw = 0; draw < MaxAttempts; draw++)
        {
            x = GameUtils.getRandom(-range, range);
            if (!Node.Parent!.Children.Any(other => other != Node && other.Active && IsNear(other.LocalPosition, x))) break;
        }
        return x;
    }

    /// <summary>
    /// Near means less than 160 units below the top and less than 160 to the side. An object at Y
    /// 250 blocks positions around it; one at Y 200 has fallen 175 and no longer does.
    /// </summary>
    static bool IsNear(Vector3 other, float x) => topPosition - other.Y < 4 * distance && MathF.Abs(other.X - x) < 4 * distance;

    protected override void OnUpdate()
    {
        if (!startmove) return;
        var position = Node.LocalPosition - new Vector3(0, StoneFallManager.Instance.GetStoneFallSpeed() * World.Clock.Delta, 0);
        Node.LocalPosition = position with { Z = 0 };
        if (position.Y < bottomPosition)
        {
            // Cleared before the callback, so that the callback can start a new fall with
            // ReSetPosition.
            startmove = false;
            m_destroyFunc?.Invoke(this);
        }
        else if (position.Y < StoneFallManager.Instance.getRoleHeight() + bottomPosition) m_TriggerFunc?.Invoke(this);
    }
}
