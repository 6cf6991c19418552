/*
 * Numbers the chat channels; getChanelnameColor gives NULL and SYSTEM the world channel's colour.
 */
namespace Shared;

public enum ChatChannelType { NULL = 0, SYSTEM = 1, WORLD = 2, PRIVATE = 3, GUILD = 4, TEAM = 5 }

public enum ChatOpenType { SELFSERVER = 1, ALLSERVER = 2 }
