namespace Client;

public static partial class UtilsGame
{
    /// <summary>Scales an effect with all its active particle systems and trails.</summary>
    public static void setParticelScale(Node go, float scale) =>
        SetParticleScale(scale, go.GetAll<ParticleSystem>(), go.GetAll<Trail>());

    public static void SetParticleScale(float ScaleFactor, IEnumerable<ParticleSystem>? particles, IEnumerable<Trail>? trails)
    {
        foreach (var system in particles ?? [])
        {
            system.StartSpeed *= ScaleFactor;
            system.StartSize *= ScaleFactor;
            system.Gravity *= ScaleFactor;
        }
        foreach (var trail in trails ?? [])
        {
            trail.StartWidth *= ScaleFactor;
            trail.EndWidth *= ScaleFactor;
            trail.Clear();
        }
    }
}
