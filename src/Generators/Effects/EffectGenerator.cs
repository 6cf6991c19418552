/*
 * Writes a single file, Effects.g.cs, from the classes marked with Client.EffectKindAttribute.
 * Read reduces each class to a tuple of plain values, which compare by value and so let unchanged
 * input skip the output step. The output step then writes a primary constructor for each class
 * that can take one, and a switch that maps type numbers to new effects.
 */
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Generators;

/// <summary>
/// Gives all battle effects the same constructor, and writes the method that creates an effect by its type. Effects without a base class are derived
/// from BattleBaseEffect.
/// </summary>
[Generator]
public sealed class EffectGenerator : IIncrementalGenerator
{
    const string DefaultBase = "BattleBaseEffect";
    /// <summary>
    /// Must match Arguments in names and order, since the generated constructors and the factory
    /// method declare these and pass those on.
    /// </summary>
    const string Parameters = "int effectId, int type, global::System.Collections.Generic.List<int> args, BaseCaster? caster, BattleBaseController target, EffectCarrier carrier";
    const string Arguments = "(effectId, type, args, caster, target, carrier)";

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var kinds = context.SyntaxProvider.ForAttributeWithMetadataName("Client.EffectKindAttribute", static (node, _) => node is ClassDeclarationSyntax, static (kind, _) => Read(kind));
        context.RegisterSourceOutput(kinds.Collect(), static (output, all) =>
        {
            if (all.IsEmpty) return;
            // The constructor goes into a separate partial declaration, which hands all its
            // parameters to the base class. Abstract effects get one too, because derived effects
            // call it.
            var constructors = all.Where(static kind => !kind.HasConstructor).Select(static kind => $"partial class {kind.Name}({Parameters})\n    : {kind.Base}{Arguments};\n");
            // Abstract classes cannot be created, so they get no case. Two concrete effects with
            // the same number would produce a duplicate case, which does not compile.
            var cases = all.Where(static kind => !kind.IsAbstract).Select(static kind => $"        {kind.Type} => new {kind.Name}{Arguments},\n");
            // Each case ends with its own line break, so the default case follows directly after
            // the inserted text.
            output.AddSource("Effects.g.cs", $$"""
                // Written by EffectGenerator.
                #nullable enable
                namespace Client;

                {{string.Concat(constructors)}}
                static partial class BattleEffectFactory
                {
                    static BattleBaseEffect? New({{Parameters}}) => type switch
                    {
                {{string.Concat(cases)}}        _ => null,
                    };
                }

                """);
        });
    }

    static (string Name, string Base, int Type, bool IsAbstract, bool HasConstructor) Read(GeneratorAttributeSyntaxContext context)
    {
        var (node, symbol) = ((ClassDeclarationSyntax)context.TargetNode, (INamedTypeSymbol)context.TargetSymbol);
        // A class without a base class has object as its base, which is a special type, so
        // DefaultBase is used. The first attribute argument must be an int constant or an enum
        // based on int.
        return (symbol.Name, symbol.BaseType is { SpecialType: SpecialType.None } type ? type.Name : DefaultBase, (int)context.Attributes[0].ConstructorArguments[0].Value!,
            symbol.IsAbstract, node.ParameterList is not null || !node.Modifiers.Any(SyntaxKind.PartialKeyword));
    }
}
