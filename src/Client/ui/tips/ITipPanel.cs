namespace Client;

/// <summary>A tip that opens next to the object that the player has touched.</summary>
public interface ITipPanel
{
    /// <summary>Returns the panel's background, which must stay inside the screen.</summary>
    Node GetTouchArea();
    float getWidth();
    float getHeight();

    /// <summary>Flips the panel's background so that its pointed corner points at the touched object.</summary>
    void setBgFlip(SpriteMirror flip) { }
}
