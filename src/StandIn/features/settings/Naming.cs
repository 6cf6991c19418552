namespace StandIn;

public sealed class Naming(Game game) : IFeature
{
    const int MaxNameLength = 14;
    /// <summary>
    /// The maximum length of a signature. It is higher than the client's limit, to leave space for Arabic letters in their joined forms. These forms
    /// need more bytes than the usual letters.
    /// </summary>
    const int MaxSignatureLength = 66;

    public void Register(Routes on)
    {
        on.Msg<modify_name_gender_c2s>(Rename);
        on.Msg<signature_modify_c2s>((role, ask) =>
        {
            Refusal.If(!IsSignature(ask.signature), Refusal.InvalidText);
            role.SetText(RoleKey.Signature, PlayerTexts.CleanUp(ask.signature));
            role.Send(new signature_modify_success_s2c());
        });
    }

    void Rename(Role role, modify_name_gender_c2s ask)
    {
        var name = PlayerNames.Normalize(ask.name);
        PlayerNames.Check(name);
        Refusal.If(Engine.UIInput.WeightOf(name) > MaxNameLength, Refusal.InvalidName);
        var names = game.Registry.Roles;
        // The role's own name does not count as taken, so that players can change the case of its letters.
        Refusal.If(PlayerNames.IsTaken(name, entry => names.TryGetValue(entry, out var owner) && owner != role.Id ? game.Role(owner).Display().rolename : null), Refusal.NameIsTaken);
        Refusal.If(PlayerNames.IsReserved(game, name), Refusal.NameIsTaken);
        // Refuses the role's current name. Otherwise, the player would pay twice after a double tap.
        Refusal.If(name == role.Name, Refusal.NameIsTaken);
        var record = role.State<RoleRecord>();
        if (record.HasChangedName) Pay(role);
        names.Take(name, role.Id);
        role.SetText(RoleKey.Name, name);
        game.Get<Mail>().SendNewName(role);
        if (!record.HasChangedName) role.Send(new name_gender_modify_tag_update_s2c(1));
        record.HasChangedName = true;
        role.Send(new modify_name_gender_success_s2c(name));
    }

    static void Pay(Role role) =>
        role.UseOrPay(GameValueDefine.CHANGE_NAME_ITEM_PROTO, role.CommonSetting(CommonValueDefine.COMMON_BUY_CHANGE_NAME_CARD_VALUE));

    /// <summary>Whether a text can be a signature. Refuses formatting codes, since they would change how other players see the text.</summary>
    static bool IsSignature(string text) =>
        Engine.UIInput.WeightOf(text) <= MaxSignatureLength && Engine.UILabel.StripTags(text) == text && !text.Any(char.IsControl);
}
