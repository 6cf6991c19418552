namespace Client;

/// <summary>A tip panel that opens next to what the player touched.</summary>
public interface ITipPanel
{
    /// <summary>Returns the background, which is kept inside the screen.</summary>
    Node GetTouchArea();
    float getWidth();
    float getHeight();

    /// <summary>Flips the background so that its corner points at what was touched.</summary>
    void setBgFlip(SpriteMirror flip) { }
}
