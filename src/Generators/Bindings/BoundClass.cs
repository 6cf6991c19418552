using System;
using System.Collections.Generic;
using System.Linq;
using Microsoft.CodeAnalysis;

namespace Generators;

/// <summary>
/// A class with fields that <see cref="BindingGenerator"/> fills. If the class is nested, its generated part must also declare the classes that
/// contain it.
/// </summary>
internal sealed class BoundClass(string @namespace, string[] types) : IEquatable<BoundClass>
{
    public string Namespace { get; } = @namespace;
    /// <summary>The declarations from the outermost class to this one, such as "class Cell&lt;T&gt;".</summary>
    public string[] Types { get; } = types;

    public string FileName =>
        $"{Namespace}.{string.Join(".", Types.Select(t => t.Substring(t.LastIndexOf(' ') + 1)))}".Replace('<', '{').Replace('>', '}');

    public static BoundClass Of(INamedTypeSymbol owner)
    {
        var types = new List<string>();
        for (var type = owner; type is not null; type = type.ContainingType)
        {
            var parameters = type.TypeParameters.Length == 0 ? "" : $"<{string.Join(",", type.TypeParameters.Select(p => p.Name))}>";
            types.Insert(0, $"class {type.Name}{parameters}");
        }
        var space = owner.ContainingNamespace;
        return new BoundClass(space.IsGlobalNamespace ? "" : space.ToDisplayString(), [.. types]);
    }

    public bool Equals(BoundClass? other) => other is not null && Namespace == other.Namespace && Types.SequenceEqual(other.Types);
    public override bool Equals(object? other) => Equals(other as BoundClass);
    public override int GetHashCode() => FileName.GetHashCode();
}
