namespace Renderer;

/// <summary>The machine cannot show a window. The message says in one line what is missing.</summary>
public sealed class WindowException(string message) : Exception(message)
{
    public const string NoOpenGl = "The graphics driver has no OpenGL 3.3, which the game needs.";
}
