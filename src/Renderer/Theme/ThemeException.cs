namespace Renderer;

/// <summary>An error in a theme file, with its position.</summary>
public sealed class ThemeException(string file, int line, int column, string fault, Exception? inner = null)
    : Exception($"{file}({line},{column}): {fault}", inner);
