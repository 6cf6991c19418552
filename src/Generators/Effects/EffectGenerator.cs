using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Generators;

/// <summary>Gives all battle effects the same constructor. Effects without a base class are derived from BattleBaseEffect.</summary>
[Generator]
public sealed class EffectGenerator : IIncrementalGenerator
{
    const string DefaultBase = "BattleBaseEffect";

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var kinds = context.SyntaxProvider.ForAttributeWithMetadataName(
            "Client.EffectKindAttribute",
            static (node, _) => node is ClassDeclarationSyntax { ParameterList: null } type && type.Modifiers.Any(SyntaxKind.PartialKeyword),
            static (kind, _) => (kind.TargetSymbol.Name, Base: BaseOf((INamedTypeSymbol)kind.TargetSymbol)));
        context.RegisterSourceOutput(kinds.Collect(), static (output, all) => output.AddSource("Effects.g.cs",
            "// Written by EffectGenerator.\n#nullable enable\nnamespace Client;\n\n" + string.Concat(all.Select(kind => Write(kind.Name, kind.Base)))));
    }

    static string BaseOf(INamedTypeSymbol type) => type.BaseType is { SpecialType: SpecialType.None } baseType ? baseType.Name : DefaultBase;

    static string Write(string name, string from) =>
        $"partial class {name}(int effectId, int type, global::System.Collections.Generic.List<int> args, BaseCaster? caster, BattleBaseController target, EffectCarrier carrier)\n" +
        $"    : {from}(effectId, type, args, caster, target, carrier);\n";
}
