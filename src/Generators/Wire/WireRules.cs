using Microsoft.CodeAnalysis;
using static Generators.Problems;

namespace Generators;

internal static class WireRules
{
    public static readonly DiagnosticDescriptor UnknownLine = Rule("MSG001",
        "\"{0}\" does not begin a declaration; write: message <id> <name>, event <number> <name>, record <name>, packet <name>, or range <from> <to>");
    public static readonly DiagnosticDescriptor WrongMessage = Rule("MSG002", "Write a message as: message <id from 1 to 65535> <name> [: <message with the same fields>] [<flags>]");
    public static readonly DiagnosticDescriptor WrongField = Rule("MSG003", "Write a field as: <name> <type>, below an event, a record, or a message without a colon");
    public static readonly DiagnosticDescriptor WrongName = Rule("MSG004", "\"{0}\" cannot be a name");
    public static readonly DiagnosticDescriptor NoDirection = Rule("MSG005", "Message \"{0}\" must end in _c2s or _s2c");
    public static readonly DiagnosticDescriptor WrongFlag = Rule("MSG006", "\"{0}\" is not valid here. Use each flag once: nolock and nosign for requests, unreceived and unheard for server messages");
    public static readonly DiagnosticDescriptor WrongRange = Rule("MSG007", "Write a range of message ids as: range <from> <to>");
    public static readonly DiagnosticDescriptor UnknownType = Rule("MSG008", "Type \"{0}\" is neither a plain type nor a record");
    public static readonly DiagnosticDescriptor NameTaken = Rule("MSG009", "Name \"{0}\" is taken");
    public static readonly DiagnosticDescriptor IdTaken = Rule("MSG010", "Message id {0} is taken by \"{1}\"{2}");
    public static readonly DiagnosticDescriptor Endless = Rule("MSG011", "Record \"{0}\" contains itself; make the field a list");
    public static readonly DiagnosticDescriptor OutsideRanges = Rule("MSG012", "Message id {0} is outside all ranges{1}");
    public static readonly DiagnosticDescriptor RangesOverlap = Rule("MSG013", "The ranges of message ids must be in ascending order and must not overlap");
    public static readonly DiagnosticDescriptor WrongPacket = Rule("MSG014",
        "Write a packet above its messages as: packet <Feature>Packet, followed by the manager if its name is not <Feature>Manager");
    public static readonly DiagnosticDescriptor UnknownMessage = Rule("MSG015", "{0} handles a message that no file declares");
    public static readonly DiagnosticDescriptor UnknownBase = Rule("MSG016", "Message \"{0}\" must be declared above, in the same file");
}
