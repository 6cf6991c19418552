namespace Client;

/// <summary>The data that the marker above a creature shows.</summary>
public sealed class HeadVo
{
    BaseData? bindData;

    public HeadVo(BaseData data) => (bindData, heroid) = (data, data.getValueInt64(AttrKeyDefine.ATTR_ID));

    public HeadVo(long id) => heroid = id;

    public long heroid { get; }
    public int hp { get; set; }
    public BaseData? data { get => bindData; set => bindData = value; }

    [ForScripts] public void SetBind(BaseData data) => bindData = data;

    public string? getValueString(int key) => bindData?.getValueString(key);
    public int getValueInt32(int key) => bindData?.getValueInt32(key) ?? 0;
    public long getValueInt64(int key) => bindData?.getValueInt64(key) ?? 0;
    public object? get(int key) => bindData?.get(key);
}
