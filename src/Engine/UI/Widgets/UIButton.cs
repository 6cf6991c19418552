namespace Engine;

public enum ButtonState { Normal = 0, Hover = 1, Pressed = 2, Disabled = 3 }

/// <summary>
/// Shows the state of a button. Each state can have its own colour and sprite. A pressed button sinks under the finger, and springs back when it is
/// released. Only the image moves, not the node. A disabled button blocks touches without reacting.
/// </summary>
public class UIButton : Component, ITouchable
{
    const float PressedDepth = 4f;
    const float DisabledOpacity = 0.5f;
    const float PressTime = 0.04f;
    const float ReleaseTime = 0.12f;

    [Authored] Color defaultColor = Color.White;
    [Authored] public Color HoverColor { get; set; } = Color.White;
    [Authored] public Color PressedColor { get; set; } = Color.White;
    [Authored] public Color DisabledColor { get; set; } = Color.White;
    /// <summary>The sprite while the mouse is over the button. If the sprite of a state is empty, the button keeps its normal sprite.</summary>
    [Authored] public string HoverSprite { get; set; } = "";
    [Authored] public string PressedSprite { get; set; } = "";
    [Authored] public string DisabledSprite { get; set; } = "";
    /// <summary>The duration of a colour change, in seconds.</summary>
    [Authored] public float Duration { get; set; } = 0.1f;
    [Authored] string normalSprite = "";
    /// <summary>The sprite that the button has set. If the widget has a different one, other code has changed the button's look.</summary>
    string shownSprite = "";
    [Authored] bool isEnabled = true;

    UIWidget widget = null!;
    bool isHovered;
    bool isPressed;
    float offset;
    float target;
    float elapsed;

    public event Action<Node>? Click;

    public ButtonState State { get; private set; }

    /// <summary>The widget on the button's own node. Its colour changes with the button's state.</summary>
    public UIWidget Widget => widget;

    public Color DefaultColor
    {
        get => defaultColor;
        set
        {
            defaultColor = value;
            if (IsLive && State == ButtonState.Normal) Tint(value, true);
        }
    }

    public string NormalSprite
    {
        get => normalSprite;
        set
        {
            normalSprite = value;
            if (!Created) return;
            shownSprite = (widget as UISprite)?.SpriteName ?? "";
            ShowSprite();
        }
    }

    public bool IsEnabled
    {
        get => isEnabled;
        set
        {
            isEnabled = value;
            if (Created) Refresh(false);
        }
    }

    public virtual void OnPress(bool pressed)
    {
        isPressed = pressed && isEnabled;
        Refresh(false);
    }

    public virtual void OnHover(bool over)
    {
        isHovered = over;
        Refresh(false);
    }

    public virtual void OnDrag(Vector2 delta) { }

    public virtual void OnClick()
    {
        if (isEnabled) Click?.Invoke(Node);
    }

    /// <summary>Called after the button's appearance has been updated to match its state.</summary>
    protected virtual void OnStateChanged(ButtonState state, bool immediate) { }

    protected internal override void OnCreate()
    {
        widget = Node.Get<UIWidget>() ?? Node.Add<UIWidget>();
        Node.GetOrAdd<HitBox>();
        shownSprite = (widget as UISprite)?.SpriteName ?? "";
        if (normalSprite.Length == 0) normalSprite = shownSprite;
        if (defaultColor == Color.White) defaultColor = widget.Color with { A = 255 };
    }

    protected internal override void OnEnable() => Refresh(true);

    protected internal override void OnDisable()
    {
        isHovered = isPressed = false;
        offset = target = 0;
        widget.Shift = Vector2.Zero;
    }

    protected internal override void OnUpdate()
    {
        if (offset == target) return;
        elapsed += World.Clock.UnscaledDelta;
        var down = target > 0;
        var progress = elapsed / (down ? PressTime : ReleaseTime);
        offset = progress >= 1 ? target : down ? PressedDepth * progress : PressedDepth * (1 - SpringEase(progress));
        widget.Shift = new Vector2(0, -offset);
    }

    /// <summary>An easing curve from 0 to 1 that slightly exceeds 1 before its end.</summary>
    static float SpringEase(float t)
    {
        const float overshoot = 1.70158f;
        t -= 1;
        return 1 + t * t * ((overshoot + 1) * t + overshoot);
    }

    void Refresh(bool immediate)
    {
        var state = !isEnabled ? ButtonState.Disabled
            : isPressed ? ButtonState.Pressed
            : isHovered ? ButtonState.Hover : ButtonState.Normal;
        if (Node.Get<HitBox>() is { } box) box.IgnoresClicks = !isEnabled;
        if (state == State && !immediate) return;
        var before = ColorOf(State);
        State = state;
        widget.Fade = isEnabled ? 1 : DisabledOpacity;
        MoveTo(state == ButtonState.Pressed ? PressedDepth : 0);
        ShowSprite();
        if (ColorOf(state) != before) Tint(ColorOf(state), immediate);
        OnStateChanged(state, immediate);
    }

    void MoveTo(float depth)
    {
        if (target == depth) return;
        target = depth;
        elapsed = 0;
    }

    void ShowSprite()
    {
        if (widget is not UISprite sprite) return;
        if (sprite.SpriteName != shownSprite) normalSprite = sprite.SpriteName;
        var name = State switch
        {
            ButtonState.Hover => HoverSprite,
            ButtonState.Pressed => PressedSprite,
            ButtonState.Disabled => DisabledSprite,
            _ => "",
        };
        sprite.SpriteName = shownSprite = name.Length > 0 ? name : normalSprite;
        sprite.Look = name.Length > 0 ? SpriteLook.Rest : State switch
        {
            ButtonState.Pressed => SpriteLook.Pressed,
            ButtonState.Disabled => SpriteLook.Off,
            _ => SpriteLook.Rest,
        };
        // The image of a pressed button is already painted lower. Moves it up by the same distance, so that the button does not seem to sink twice.
        sprite.Lift = sprite.Region?.PressedOffset ?? 0;
    }

    Color ColorOf(ButtonState state) => state switch
    {
        ButtonState.Hover => HoverColor == Color.White ? defaultColor : HoverColor,
        ButtonState.Pressed => PressedColor == Color.White ? defaultColor : PressedColor,
        ButtonState.Disabled => DisabledColor == Color.White ? defaultColor : DisabledColor,
        _ => defaultColor,
    };

    void Tint(Color color, bool immediate)
    {
        color = color with { A = widget.Color.A };
        var tween = Node.GetOrAdd<UITweenColor>();
        tween.From = widget.Color;
        tween.To = color;
        tween.Duration = Duration;
        if (immediate) tween.Complete();
        else tween.Restart();
    }
}
