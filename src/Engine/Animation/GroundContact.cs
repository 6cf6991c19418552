namespace Engine;

/// <summary>A point of a bone that can touch the ground, with a radius around it.</summary>
public readonly record struct Contact(string Bone, Vector3 At, float Radius);

/// <summary>Keeps a figure's feet out of the ground. Moves the figure until its lowest contact point is at the height that the pose sets.</summary>
/// <param name="Root">The bone that is moved.</param>
public sealed record GroundContact(string Root, Contact[] Contacts)
{
    internal static float HeightOf(in Contact contact, Node bone, Node figure)
    {
        var point = contact.At;
        for (var node = bone; node != figure && node is not null; node = node.Parent)
            point = Vector3.Transform(point * node.LocalScale, node.LocalRotation) + node.LocalPosition;
        return point.Y - contact.Radius;
    }
}
