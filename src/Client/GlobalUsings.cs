global using System.Globalization;
global using System.Numerics;
global using Engine;
global using EventCenterType = Client.EventCenterDefine.EventCenterType;
global using static Client.AttrKeyDefine;
global using static Client.Callbacks;
global using static Client.ConfigValues;
global using static Client.Texts;
global using GuideTriggerType = Client.GuideDefine.GuideTriggerType;
