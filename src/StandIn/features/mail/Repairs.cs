namespace StandIn;

/// <summary>Tells players of files that were damaged and have given way to the ones before them: something of the latest may be missing.</summary>
public sealed class Repairs(Game game) : IFeature
{
    const string Roles = "roles/";

    public void CatchUp(Role role)
    {
        var own = $"{Roles}{role.Id}/";
        // What belongs to nobody alone is told to whoever comes first.
        if (game.Store.Restored.RemoveAll(name => name.StartsWith(own, StringComparison.Ordinal) || !name.StartsWith(Roles, StringComparison.Ordinal)) > 0) role.Write("MAIL_MENDED", []);
    }
}
