namespace Renderer;

public sealed class ThemeException(string file, int line, int column, string fault, Exception? inner = null)
    : Exception($"{file}({line},{column}): {fault}", inner);
