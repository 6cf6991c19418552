/*
 * Steps the node's UISprite through a sorted list of image names. OnUpdate adds up time and
 * advances by at most one image per call, and Show writes the current name into the sprite. The
 * Names getter rebuilds the list when Prefix has changed since the last listing, so OnUpdate and
 * ResetToBeginning read it before they show an image.
 */
namespace Client;

/// <summary>Shows images one after the other as an animation. Uses all images whose names begin with the given prefix.</summary>
public sealed class QorSpriteAnimation : WoxComponent
{
    [Authored] int FPS = 10;
    [Authored] string Prefix = "";
    [Authored] bool mLoop = true;
    [Authored] bool mSnap;
    [Authored] bool mscaletime;

    UISprite? mSprite;
    string[] mSpriteNames = [];
    string? listedPrefix;
    float mDelta;
    int mIndex;
    bool mActive = true;

    public int frames => Names.Length;
    public int framesPerSecond { get => FPS; set => FPS = value; }
    public bool framesFix { get => mSnap; set => mSnap = value; }
    public string namePrefix { get => Prefix; set => Prefix = value; }
    public bool loop { get => mLoop; set => mLoop = value; }
    public bool isPlaying => mActive;
    public bool timeScale { get => mscaletime; set => mscaletime = value; }

    public void Play() => mActive = true;
    public void Pause() => mActive = false;

    public void ResetToBeginning()
    {
        mActive = true;
        mIndex = 0;
        if (Names.Length > 0) Show();
    }

    protected override void OnUpdate()
    {
        if (!mActive || FPS <= 0 || Names.Length < 2) return;
        mDelta += mscaletime ? World.Clock.Delta : World.Clock.UnscaledDelta;
        var length = 1f / FPS;
        if (mDelta <= length) return;
        // Keeps the remainder so that the rate stays even: at 10 FPS, 0.13 s leaves 0.03 s towards
        // the next image.
        mDelta -= length;
        if (++mIndex >= mSpriteNames.Length)
        {
            mIndex = 0;
            // Stops at the last image if the animation does not repeat.
            if (!(mActive = mLoop)) return;
        }
        Show();
    }

    string[] Names
    {
        get
        {
            if (listedPrefix == Prefix) return mSpriteNames;
            listedPrefix = Prefix;
            mIndex = 0;
            mSprite ??= Node.Get<UISprite>();
            // Ordinal order compares character by character, so "a10" plays before "a2". Without a
            // sprite the list stays empty, which keeps the callers from reaching Show.
            mSpriteNames = mSprite is null ? [] : [.. World.Ui.Art.Names(Prefix).Order(StringComparer.Ordinal)];
            return mSpriteNames;
        }
    }

    void Show()
    {
        mSprite!.SpriteName = mSpriteNames[mIndex];
        if (mSnap) mSprite.SetNaturalSize();
    }
}
