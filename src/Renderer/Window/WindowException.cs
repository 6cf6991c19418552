namespace Renderer;

/// <summary>Thrown if the machine cannot show a window. The message says in one line what is missing.</summary>
public sealed class WindowException(string message) : Exception(message)
{
    public const string NoOpenGl = "The graphics driver has no OpenGL 3.3, which the game needs.";
    public const string OldLinux = "This Linux is too old for the game, which needs glibc 2.34 or newer.";
}
