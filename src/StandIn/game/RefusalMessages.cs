namespace StandIn;

/// <summary>Finds the error message for a request. For example, "mall_error_s2c" is the error message for "mall_buy_c2s".</summary>
public static class RefusalMessages
{
    const string Suffix = "_error_s2c";

    /// <summary>Requests that concern only the login or the connection. There is no error message for them.</summary>
    static readonly HashSet<Type> sessionRequests =
    [
        typeof(server_version_c2s), typeof(user_auth_c2s), typeof(user_request_info_c2s), typeof(user_reconnect_c2s), typeof(user_exit_c2s), typeof(user_logout_c2s),
        typeof(tcp_connect_c2s), typeof(tcp_serial_number_ack_c2s), typeof(heart_beat_c2s), typeof(mono_say_hello_c2s), typeof(mono_battle_check_c2s),
    ];

    static readonly (Type Type, string Family, uint Id)[] all =
    [
        .. typeof(base_message).Assembly.GetTypes()
            .Where(type => type.Name.EndsWith(Suffix, StringComparison.Ordinal) && type != typeof(request_proc_error_s2c))
            .Select(type => (type, type.Name[..^Suffix.Length], ((base_message)Activator.CreateInstance(type)!).msgid)),
    ];

    public static base_message? For(base_message request, int number) => request switch
    {
        create_role_request_c2s or random_create_role_c2s => new create_role_failed_s2c(number),
        init_module_c2s => new join_map_failed_s2c(number),
        role_join_game_c2s or role_delete_c2s or role_undo_delete_c2s => new role_join_game_failed_s2c(number),
        giftcard_get_c2s => new giftcard_errno_s2c(number),
        limit_scloe_recv_c2s => new limit_adventure_error_s2c(number),
        chat_c2s => new chat_failed_s2c(number),
        _ => FindErrorMessage(request) is { } type ? Make(type, number) : null,
    };

    /// <summary>
    /// Finds the error message for a request by its name, such as sally_error_s2c for sally_go_c2s. If there is none, returns the error message with
    /// the closest ID, which usually belongs to the same feature.
    /// </summary>
    static Type? FindErrorMessage(base_message request)
    {
        if (sessionRequests.Contains(request.GetType())) return null;
        var name = $"_{request.GetType().Name}";
        var named = all.Where(error => name.Contains($"_{error.Family}_", StringComparison.Ordinal))
            .OrderBy(error => name.IndexOf($"_{error.Family}_", StringComparison.Ordinal)).ThenByDescending(static error => error.Family.Length);
        return named.Concat(all.OrderBy(error => Math.Abs((long)error.Id - request.msgid))).First().Type;
    }

    static base_message Make(Type type, int number)
    {
        var error = (base_message)Activator.CreateInstance(type)!;
        var field = type.GetField("errno")!;
        field.SetValue(error, Convert.ChangeType(number, field.FieldType));
        return error;
    }
}
