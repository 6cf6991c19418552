namespace Renderer;

/// <summary>The machine cannot show a window; the message says in one line what is missing.</summary>
public sealed class WindowException(string message) : Exception(message);
