namespace Client;

/// <summary>Finds the shaders that materials name.</summary>
public static class ShaderManager
{
    public static void InitShaders() => GameInterface.InitShaderFinder(Shaders.Find);
}
