namespace Bench;

[Comparison("10,000 attribute changes with five listeners")]
public class AttributeBench
{
    const int Changes = 10_000, Listeners = 5;

    static readonly object[] values = [1L, 2L];

    readonly BaseData record = new();
    long valueSum;

    public AttributeBench()
    {
        record.init(AttrKeyDefine.ATTR_HP, 0L);
        for (var i = 0; i < Listeners; i++) record.addUpdateListener(AttrKeyDefine.ATTR_HP, (_, _, now, _) => valueSum += (long)now!);
    }

    [Benchmark]
    public long Ours()
    {
        valueSum = 0;
        for (var i = 0; i < Changes; i++) record.update(AttrKeyDefine.ATTR_HP, values[i % 2]);
        return valueSum;
    }
}
