namespace Client;

/// <summary>A tip panel that opens beside what the player touched.</summary>
public interface ITipPanel
{
    /// <summary>The ground, which is kept inside the screen.</summary>
    Node GetTouchArea();
    float getWidth();
    float getHeight();

    /// <summary>Turns the ground so that its corner points at what was touched.</summary>
    void setBgFlip(SpriteMirror flip) { }
}
