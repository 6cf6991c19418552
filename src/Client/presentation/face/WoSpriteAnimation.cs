namespace Client;

/// <summary>The sprites and animations of one part of a face.</summary>
public sealed class WoSpriteAnimation : Component
{
    /// <param name="x">In pixels from the left edge of the sprite sheet.</param>
    /// <param name="y">In pixels from the top edge of the sprite sheet.</param>
    public sealed record FaceSprite(string name, int x, int y, int width, int height);

    /// <param name="goName">The path of the face's mesh from the model's root.</param>
    /// <param name="frames">Names of sprites, separated by commas.</param>
    /// <param name="frames2">Sprites of the second texture, one for each frame.</param>
    public sealed record WoAnimSprite(string goName, string frames, string frames2, int fps, bool isLoop);

    /// <param name="animTime">In seconds.</param>
    public sealed record WoAnims(string animName, float animTime, List<WoAnimSprite> animSprits, bool isLoop);

    /// <summary>The part of the face, a <see cref="WoSpriteAnimator.PART_KEY"/>.</summary>
    public int partKey;

    public int TextureWidth = 512;
    public int TextureHeight = 512;
    public List<WoAnims> animations = [];
    public List<FaceSprite> mSprites = [];

    public FaceSprite? getSprite(string name) => mSprites.Find(sprite => sprite.name == name);
}

/// <summary>Maps each animation of the whole face to the animations of its parts.</summary>
public sealed class WoSpriteAnimatorData : Component
{
    public sealed record SpriteAnimator(string animName, List<int> partsKey, List<string> partsActionName);

    public List<SpriteAnimator> animations = [];
}
