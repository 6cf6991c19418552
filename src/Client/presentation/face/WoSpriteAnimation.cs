namespace Client;

/// <summary>The pictures of one part of a face on its sheet, and how they follow each other.</summary>
public sealed class WoSpriteAnimation : Component
{
    /// <param name="x">Pixels from the left edge of the sheet.</param>
    /// <param name="y">Pixels from its upper edge.</param>
    public sealed record FaceSprite(string name, int x, int y, int width, int height);

    /// <param name="goName">Path of the face's mesh from the model's top.</param>
    /// <param name="frames">Names of pictures, joined by commas.</param>
    /// <param name="frames2">Pictures of the second texture, in the same places.</param>
    public sealed record WoAnimSprite(string goName, string frames, string frames2, int fps, bool isLoop);

    /// <param name="animTime">Seconds.</param>
    public sealed record WoAnims(string animName, float animTime, List<WoAnimSprite> animSprits, bool isLoop);

    /// <summary>A <see cref="WoSpriteAnimator.PART_KEY"/>.</summary>
    public int partKey;

    public int TextureWidth = 512;
    public int TextureHeight = 512;
    public List<WoAnims> animations = [];
    public List<FaceSprite> mSprites = [];

    public FaceSprite? getSprite(string name) => mSprites.Find(sprite => sprite.name == name);
}

/// <summary>Says which animation each part of a face plays for a name.</summary>
public sealed class WoSpriteAnimatorData : Component
{
    public sealed record SpriteAnimator(string animName, List<int> partsKey, List<string> partsActionName);

    public List<SpriteAnimator> animations = [];
}
