namespace Renderer;

/// <summary>A fault in a theme file, with its place.</summary>
public sealed class ThemeException(string file, int line, int column, string fault, Exception? inner = null)
    : Exception($"{file}({line},{column}): {fault}", inner);
