/*
 * Ties two windows to sample arguments through the Opens attribute: FRAMENITEM_WND gets an item
 * built from a prototype id, CUSTOMERSERVER_WND a list of two topics.
 */
using Client.Tests.Assets;

namespace Client.Tests.Settings;

static class SettingWindowArguments
{
    const int FrameItemId = 32002;

    [Opens(WndNameDefine.FRAMENITEM_WND)]
    static object?[] NewFrame()
    {
        var item = new ItemVo();
        item.initDataByProtoId(FrameItemId, 0, 0);
        return [item];
    }

    [Opens(WndNameDefine.CUSTOMERSERVER_WND)]
    static object?[] Topics() => [new List<CustomerData> { new(CustomerType.Customer_1, "CUSTOMSERVER_TYPE_STR_1"), new(CustomerType.Customer_3, "CUSTOMSERVER_TYPE_STR_3") }];
}
