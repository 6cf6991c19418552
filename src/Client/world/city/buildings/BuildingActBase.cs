namespace Client;

/// <summary>What an event of some days puts into the city.</summary>
public class BuildingActBase(int acttype) : BaseNeedShadowGo
{
    public int GetActBuildingType() => acttype;
    public virtual bool IsFinishedLoad => true;
    public virtual void CreateBuilding(Action? endcall) => endcall?.Invoke();
    public virtual bool GetIsSelfGo(Node go) => false;
    public virtual void OnBeClick() { }
    public virtual void ToDestroy() { }
}
