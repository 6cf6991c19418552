global using Engine;
global using EventCenterType = Client.EventCenterDefine.EventCenterType;
