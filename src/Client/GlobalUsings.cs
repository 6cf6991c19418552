global using System.Globalization;
global using System.Numerics;
global using Engine;
global using EventCenterType = Client.EventCenterDefine.EventCenterType;
global using static Shared.AttrKeyDefine;
global using static Client.Callbacks;
global using static Shared.ConfigValues;
global using static Client.Texts;
global using GuideTriggerType = Shared.GuideDefine.GuideTriggerType;
