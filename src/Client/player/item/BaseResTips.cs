namespace Client;

/// <summary>Tells of a resource while its icon is pressed.</summary>
public sealed class BaseResTips : WoxComponent
{
    public int p_protoId { get; private set; }

    /// <param name="setSprite">Shows the resource's icon in the node's sprite.</param>
    public void setProtoId(int protoId, int offsetY, bool setSprite)
    {
        p_protoId = protoId;
        if (setSprite && Node.Get<UISprite>() is { } sprite) sprite.SpriteName = res_type_proto.Instance.Find($"{protoId}")?.icon ?? "";
    }
}
