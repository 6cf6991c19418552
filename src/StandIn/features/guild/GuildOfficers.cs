/*
 * Answers requests about the role's own guild: viewing members, applications, logs and
 * achievements, and changing membership, positions and settings. A handler fetches the guild
 * through GuildFor, naming a GuildLimit where the action needs a power, runs its checks, changes
 * the guild and sends the reply. Failed checks throw a Refusal, so they come before the change
 * they protect. Actions aimed at another member go through RequirePowerOver, and promotion and
 * demotion reach it through Move.
 */
namespace StandIn;

/// <summary>The members of a guild, their positions, and the settings that officers can change.</summary>
public sealed class GuildOfficers(Game game) : IFeature
{
    public void Register(Routes on)
    {
        on.Msg<guild_query_members_c2s>((role, ask) =>
        {
            var guild = role.GuildFor();
            // The reply covers the role's own guild, so a request that names another guild, such
            // as one the role has since left, is refused instead of getting the wrong list.
            Refusal.If(ask.guildid != guild.Id, Refusal.Failed);
            role.Send(new guild_members_s2c(guild.Id, [.. guild.Members.Select(guild.Show)], guild.Applications.Count));
        });
        on.Msg<guild_query_be_applied_c2s>((role, _) => role.Send(new guild_be_applied_s2c(
            [.. role.GuildFor().Applications.Select(waiting => new g_be_applied(game.Role(waiting.Role).Display(), waiting.Time))])));
        on.Msg<guild_agree_apply_c2s>((role, ask) =>
        {
            var guild = RequireApplication(role, ask.roleid);
            guild.Accept(ask.roleid);
            // Refuse also withdraws an application when the applicant cancels it, so here it
            // clears the request that was just granted. If Accept throws, this line isn't reached.
            guild.Refuse(ask.roleid);
            role.Send(new guild_agree_apply_s2c(ask.roleid));
        });
        on.Msg<guild_refuse_apply_c2s>((role, ask) =>
        {
            RequireApplication(role, ask.roleid).Refuse(ask.roleid);
            role.Send(new guild_refuse_apply_s2c(ask.roleid));
        });
        on.Msg<guild_promotion_c2s>((role, ask) =>
        {
            // Lower position numbers rank higher, so a promotion subtracts 1 (from 3 to 2) and a
            // demotion adds 1.
            Move(role, ask.target_roleid, GuildLimit.GUILD_LEVELUP, -1);
            role.Send(new guild_promotion_success_s2c(ask.target_roleid));
        });
        on.Msg<guild_demotion_c2s>((role, ask) =>
        {
            Move(role, ask.target_roleid, GuildLimit.GUILD_LEVELDOWN, 1);
            role.Send(new guild_demotion_success_s2c(ask.target_roleid));
        });
        on.Msg<guild_transfer_leader_c2s>((role, ask) =>
        {
            var (guild, own, other) = RequirePowerOver(role, ask.roleid, GuildLimit.GUILD_GIVECAPTAIN);
            guild.HandOver(own, other);
            role.Send(new guild_transfer_leader_success_s2c());
        });
        on.Msg<guild_kick_member_c2s>((role, ask) =>
        {
            // Removing a member and quitting both end in Guild.Leave. They differ only in the
            // checks made beforehand.
            RequirePowerOver(role, ask.roleid, GuildLimit.GUILD_REMOVE).Guild.Leave(ask.roleid);
            role.Send(new guild_kick_member_success_s2c(ask.roleid));
        });
        on.Msg<guild_quit_c2s>(Quit);
        on.Msg<guild_disband_c2s>((role, _) =>
        {
            role.GuildFor(GuildLimit.GUILD_BREAK).Disband();
            role.Send(new guild_disband_success_s2c());
        });
        RegisterSettings(on);
    }

    void RegisterSettings(Routes on)
    {
        on.Msg<guild_modify_name_c2s>((role, ask) =>
        {
            // Trimmed once here, so that the check, the price comparison, the saved name and the
            // reply all use the same text.
            var (guild, name) = (role.GuildFor(GuildLimit.CHANGE_SET), ask.name.Trim());
            GuildChecks.CheckName(game, name, guild);
            // Paid after the check and before the write, so a rejected name costs nothing and a
            // failed payment leaves the old name. Sending the current name again is free: "Owls "
            // is trimmed to "Owls", which matches. The comparison is case-sensitive, so "OWLS"
            // would be paid for.
            if (name != guild.Name) role.Pay(ResourceTypeDefine.GOLD, GuildChecks.Setting(game, GUILD_COMMAND.NAMEPRICE));
            guild.Write(GuildDefine.GUILD_NAME, name);
            role.Send(new guild_modify_name_success_s2c(name));
        });
        on.Msg<guild_modify_code_c2s>((role, ask) =>
        {
            var guild = role.GuildFor(GuildLimit.CHANGE_SET);
            GuildChecks.CheckCode(game, ask.code, guild);
            if (ask.code != guild.Code) role.Pay(ResourceTypeDefine.GOLD, GuildChecks.Setting(game, GUILD_COMMAND.CODEPRICE));
            guild.Write(GuildDefine.GUILD_CODE, ask.code);
            role.Send(new guild_modify_code_success_s2c(ask.code));
        });
        on.Msg<guild_modify_option_c2s>((role, ask) =>
        {
            var guild = role.GuildFor(GuildLimit.CHANGE_SET);
            GuildChecks.CheckSettings(game, ask.symbol, ask.sill, ask.language, guild);
            // The three values are checked together before the first is written, so a refusal
            // can't leave the settings half changed.
            guild[GuildDefine.SYMBOL] = ask.symbol;
            guild[GuildDefine.SILL] = ask.sill;
            guild[GuildDefine.GUILD_LANGUAGE] = ask.language;
            role.Send(new guild_modify_option_success_s2c());
        });
        on.Msg<guild_modify_notice_c2s>((role, ask) =>
        {
            var guild = role.GuildFor(GuildLimit.CHANGE_NOTICE);
            GuildChecks.CheckNotice(ask.notice);
            guild.Write(GuildDefine.NOTICE, ask.notice);
            role.Send(new guild_modify_notice_s2c(ask.notice));
        });
        on.Msg<guild_query_unlock_symbol_c2s>((role, _) =>
        {
            // The grounds and signs depend on the guild, but the colours come from the first row
            // of the symbol table and are the same for all guilds.
            var ((grounds, signs), first) = (role.GuildFor().EmblemParts(), game.Table<guild_symbol_proto>().First()!);
            role.Send(new guild_unlock_symbol_s2c(Bytes(grounds), Bytes(first.bgcolor), Bytes(signs), Bytes(first.iconcolor)));
        });
        on.Msg<guild_query_achieves_c2s>((role, _) => role.Send(new guild_achieves_s2c(role.GuildFor().Achievements())));
        on.Msg<guild_query_logs_c2s>((role, _) => role.Send(new guild_logs_s2c([.. role.GuildFor().Log.Select(ToWire)])));
    }

    /// <summary>
    /// Returns the role's guild. Refuses the request if the role may not accept members, or if the guild has no application from the applicant.
    /// </summary>
    static Guild RequireApplication(Role role, long applicant)
    {
        var guild = role.GuildFor(GuildLimit.GUILD_ADD);
        // All returns true for an empty list, so a guild without applications refuses as well.
        Refusal.If(guild.Applications.All(waiting => waiting.Role != applicant), Refusal.Failed);
        return guild;
    }

    /// <summary>
    /// Moves another member by a number of positions and refuses if the new position has no row in
    /// guild_pos_proto, which stops moves past either end of the table. The lookup uses the int,
    /// before the cast to byte: 0 - 1 is -1 there, but would wrap to 255 in a byte.
    /// </summary>
    void Move(Role role, long target, GuildLimit power, int by)
    {
        var (guild, _, other) = RequirePowerOver(role, target, power);
        var position = other.Position + by;
        Refusal.If(game.Table<guild_pos_proto>().FindById(position) is null, Refusal.Failed);
        guild.Promote(other, (byte)position);
    }

    /// <summary>Returns the guild and both members. Refuses the request if the role may not use this power on the other member.</summary>
    static (Guild Guild, GuildMember Own, GuildMember Other) RequirePowerOver(Role role, long target, GuildLimit power)
    {
        var guild = role.GuildFor(power);
        // The role belongs to this guild, so its own entry is expected to exist. The target comes
        // from the client and may have left, so a missing one becomes a refusal.
        var (own, other) = (guild.Find(role.Id)!, guild.Find(target) ?? throw new Refusal(Refusal.Failed));
        // Nobody can use a power on themselves. Members who want to leave go through Quit, which
        // has its own rule for the leader.
        Refusal.If(target == role.Id || !guild.May(own, other, power), GuildErrors.NoPermission);
        return (guild, own, other);
    }

    /// <summary>
    /// The leader can't quit, since the guild would be left without one. Handing over the
    /// leadership or disbanding the guild are the ways out.
    /// </summary>
    static void Quit(Role role, guild_quit_c2s ask)
    {
        var guild = role.GuildFor();
        Refusal.If(guild.Leader.Role == role.Id, GuildErrors.LeaderCannotLeave);
        guild.Leave(role.Id);
        role.Send(new guild_quit_success_s2c(guild.Id));
    }

    static g_log ToWire(GuildNote note)
    {
        const byte people = 1, land = 2;
        // The order of GuildLogType matters: types before OpenedPlot are sent as people, and
        // OpenedPlot and later ones as land. A new type has to be placed on the correct side.
        return new g_log((byte)note.Type, note.Type < GuildLogType.OpenedPlot ? people : land, note.Time, note.Arguments);
    }

    /// <summary>
    /// The casts keep only the low eight bits in C#'s default unchecked context, so part numbers
    /// have to stay within 0 to 255.
    /// </summary>
    static byte[] Bytes(IEnumerable<int> parts) => [.. parts.Select(static part => (byte)part)];
}
