using PART_KEY = Client.WoSpriteAnimator.PART_KEY;

namespace Client;

interface IFace
{
    void playAnim(string animStr);
    void playPartAnim(PART_KEY part, string animStr);
}

/// <summary>Animates the eyes and lips of a figure through its bones: blinking, speaking and expressions.</summary>
public sealed class FigureFace : Component, IFace
{
    const string Eyes = "Eyes", ClosedEyes = "Lids", Lips = "Mouth", GladExpression = "win";

    /// <summary>The limits of the random time between two blinks, in frames.</summary>
    const int MinBlinkInterval = 75, MaxBlinkInterval = 150;
    /// <summary>The number of frames between two movements of the lips while the figure speaks.</summary>
    const int LipInterval = 3;

    /// <summary>How far the eyes are open in each frame of a blink.</summary>
    static readonly float[] blinkOpenness = [0.45f, 0.1f, 0.1f, 0.6f];

    /// <summary>How far the eyes are open during each expression.</summary>
    static readonly Dictionary<string, float> expressionOpenness = new() { ["hurt"] = 0.4f, ["dead"] = 0.25f };

    /// <summary>
    /// The eyes of a happy face are closed: the lids grow until they are visible, and the eyes shrink until they are hidden inside the head.
    /// </summary>
    static readonly Vector3 closedLidScale = new(1.17f), closedEyeScale = new(0.85f);

    Node? eyes, lids, mouth;
    string expression = WoSpriteAnimator.IDLE;
    bool isSpeaking;
    /// <summary>Frames until the next blink. Negative during a blink.</summary>
    int framesToBlink;
    float mouthScale = 1;

    public static bool HasFace(Node figure) => figure.FindDescendant(Eyes) is not null;

    /// <summary>Sets the expression of the whole face. If the figure is speaking, its lips keep moving.</summary>
    public void playAnim(string animStr)
    {
        if (animStr == WoSpriteAnimator.SPEEK) isSpeaking = true;
        else SetExpression(animStr);
    }

    public void playPartAnim(PART_KEY part, string animStr)
    {
        if (part == PART_KEY.EYE) SetExpression(animStr);
        else isSpeaking = animStr == WoSpriteAnimator.SPEEK;
    }

    protected override void OnCreate()
    {
        eyes = Node.FindDescendant(Eyes);
        lids = Node.FindDescendant(ClosedEyes);
        mouth = Node.FindDescendant(Lips);
        framesToBlink = World.Random.Next(MaxBlinkInterval);
    }

    protected override void OnUpdate()
    {
        if (expression == WoSpriteAnimator.IDLE) Blink();
        if (isSpeaking && World.Clock.Frame % LipInterval == 0) Open(0.5f + 1.3f * World.Random.NextSingle());
        else if (!isSpeaking && mouthScale != 1) Open(1);
    }

    void SetExpression(string name)
    {
        if (name == expression) return;
        expression = name;
        var isGlad = name == GladExpression;
        lids?.LocalScale = isGlad ? closedLidScale : Vector3.One;
        if (isGlad) eyes?.LocalScale = closedEyeScale;
        else SetEyeOpenness(expressionOpenness.GetValueOrDefault(name, 1));
    }

    void Blink()
    {
        if (--framesToBlink >= 0) return;
        var frame = -framesToBlink - 1;
        SetEyeOpenness(frame < blinkOpenness.Length ? blinkOpenness[frame] : 1);
        if (frame >= blinkOpenness.Length) framesToBlink = World.Random.Next(MinBlinkInterval, MaxBlinkInterval);
    }

    /// <summary>
    /// Sets how far the eyes are open. When they close, they are also moved forward. Otherwise, they would disappear inside the round head.
    /// </summary>
    void SetEyeOpenness(float open) => eyes?.LocalScale = new Vector3(1, open, float.Lerp(1.09f, 1, open));

    void Open(float share)
    {
        mouthScale = share;
        mouth?.LocalScale = new Vector3(1, share, 1 + 0.02f * MathF.Abs(share - 1));
    }
}
