global using Engine;
global using EventCenterType = Client.EventCenterDefine.EventCenterType;
global using static Client.ConfigValues;
global using static Client.Texts;
global using GuideTriggerType = Client.GuideDefine.GuideTriggerType;
