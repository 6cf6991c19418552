/*
 * Numbers the chat channels; server messages and channel-name text keys use these values.
 */
namespace Client;

public enum ChatChannelType { NULL = 0, SYSTEM = 1, WORLD = 2, PRIVATE = 3, GUILD = 4, TEAM = 5 }
