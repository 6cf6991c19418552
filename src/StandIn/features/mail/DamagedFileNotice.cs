namespace StandIn;

/// <summary>Notifies players if a damaged file was replaced by its backup, since their latest progress may be missing.</summary>
public sealed class DamagedFileNotice(Game game) : IFeature
{
    const string Roles = "roles/";

    public void CatchUp(Role role)
    {
        var own = $"{Roles}{role.Id}/";
        // Notifies a player if one of their own files was damaged. Damage to shared files is only reported to the first player who logs in.
        if (game.Store.Restored.RemoveAll(name => name.StartsWith(own, StringComparison.Ordinal) || !name.StartsWith(Roles, StringComparison.Ordinal)) > 0) role.Write("MAIL_MENDED", []);
    }
}
