using Microsoft.CodeAnalysis;
using static Generators.Problems;

namespace Generators;

internal static class EventRules
{
    public static readonly DiagnosticDescriptor WrongEvent = Rule("EVT001", "Write an event as: event <number from 1 to 65535> <NAME>");
    public static readonly DiagnosticDescriptor NumberTaken = Rule("EVT002", "Event number {0} is taken by \"{1}\"; {2} is free");
    public static readonly DiagnosticDescriptor NameTaken = Rule("EVT003", "Event \"{0}\" is declared already");
    public static readonly DiagnosticDescriptor ListNotAlone = Rule("EVT004", "\"{0}\" must be the only field of its event");
    public static readonly DiagnosticDescriptor TooManyFields = Rule("EVT005", "An event has three fields at most; put them into a class");
    public static readonly DiagnosticDescriptor NumberGap = Rule("EVT006", "Event number {0} leaves a gap; the next free number is {1}");
}
