using System.Reflection;

namespace StandIn;

/// <summary>Sends all login messages that no feature has sent. They contain zeros and empty lists, as for a role without progress.</summary>
public sealed class DefaultLoginMessages : IFeature
{
    static readonly Type[] greetings = [.. typeof(base_message).Assembly.GetTypes().Where(IsGreeting).OrderBy(type => Fresh(type).msgid)];

    public int Order => int.MaxValue;

    public void OnLogin(Role role)
    {
        var sent = role.Game.Request!.Answer.Select(message => message.GetType()).ToHashSet();
        foreach (var type in greetings.Where(type => !sent.Contains(type))) role.Send(Filled(type));
    }

    /// <summary>
    /// Whether a message is part of the login, such as "mall_init_s2c". "battle_data_init_s2c" has a similar name, but starts a battle.
    /// </summary>
    static bool IsGreeting(Type type) =>
        type.IsSubclassOf(typeof(base_message)) && type != typeof(battle_data_init_s2c)
        && (type.Name.EndsWith("_init_s2c", StringComparison.Ordinal) || type.Name.StartsWith("init_", StringComparison.Ordinal) && type.Name.EndsWith("_s2c", StringComparison.Ordinal)
            && type != typeof(init_role_finish_s2c));

    internal static base_message Filled(Type type) => (base_message)Fill(Fresh(type));

    static base_message Fresh(Type type) => (base_message)Activator.CreateInstance(type)!;

    /// <summary>Fills all texts, lists and records of a message, since they must not be null.</summary>
    static object Fill(object message)
    {
        foreach (var field in message.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance))
        {
            if (field.FieldType == typeof(string)) field.SetValue(message, "");
            else if (field.FieldType.IsArray) field.SetValue(message, Array.CreateInstance(field.FieldType.GetElementType()!, 0));
            else if (field.FieldType.IsAssignableTo(typeof(packobject))) Fill(field.GetValue(message)!);
        }
        return message;
    }
}
