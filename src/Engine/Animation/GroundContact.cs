using System.Numerics;

namespace Engine;

/// <summary>A point of a bone that may touch the ground, with a radius around it.</summary>
public readonly record struct Contact(string Bone, Vector3 At, float Radius);

/// <summary>Lifts a figure until its lowest contact stands at the height of its pose, so that feet never slide into the ground.</summary>
/// <param name="Root">The bone that is lifted.</param>
public sealed record GroundContact(string Root, Contact[] Contacts)
{
    /// <summary>Height of a contact above the figure's own node.</summary>
    internal static float HeightOf(in Contact contact, Node bone, Node figure)
    {
        var point = contact.At;
        for (var node = bone; node != figure && node is not null; node = node.Parent)
            point = Vector3.Transform(point * node.LocalScale, node.LocalRotation) + node.LocalPosition;
        return point.Y - contact.Radius;
    }
}
