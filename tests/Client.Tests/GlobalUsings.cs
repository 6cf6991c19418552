global using EventCenterType = Client.EventCenterDefine.EventCenterType;
