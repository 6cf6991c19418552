namespace Client;

public sealed partial class HeadManager
{
    public ZombieHead createZombieHead(BaseModel owner, ZombieVo data) => Show(new ZombieHead(data), head => head.AddToParent(owner));
    public ZombieTideGo createZombieGo(Vector3 worldPos, ZombieTideRemainsPointVo data) => Show(new ZombieTideGo(data), head => head.AddToPlace(worldPos));
}
