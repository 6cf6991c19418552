using System.Reflection;

namespace StandIn;

/// <summary>Sends all login messages that no feature has sent. They contain zeros and empty lists, as for a role without progress.</summary>
public sealed class DefaultLoginMessages : IFeature
{
    static readonly Type[] loginMessages = [.. typeof(base_message).Assembly.GetTypes().Where(IsLoginMessage).OrderBy(type => CreateEmpty(type).msgid)];

    public int Order => int.MaxValue;

    public void OnLogin(Role role)
    {
        var sent = role.Game.Request!.Answer.Select(message => message.GetType()).ToHashSet();
        foreach (var type in loginMessages.Where(type => !sent.Contains(type))) role.Send(CreateDefault(type));
    }

    /// <summary>
    /// The names of login messages contain "init", such as "mall_init_s2c". "battle_data_init_s2c" has a similar name, but starts a battle.
    /// </summary>
    static bool IsLoginMessage(Type type) =>
        type.IsSubclassOf(typeof(base_message)) && type != typeof(battle_data_init_s2c)
        && (type.Name.EndsWith("_init_s2c", StringComparison.Ordinal) || type.Name.StartsWith("init_", StringComparison.Ordinal) && type.Name.EndsWith("_s2c", StringComparison.Ordinal)
            && type != typeof(init_role_finish_s2c));

    internal static base_message CreateDefault(Type type) => (base_message)Fill(CreateEmpty(type));

    static base_message CreateEmpty(Type type) => (base_message)Activator.CreateInstance(type)!;

    /// <summary>Sets all texts and lists of a message to empty ones, since they must not be null.</summary>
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
