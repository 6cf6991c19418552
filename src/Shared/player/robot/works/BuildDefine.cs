/*
 * A default MakerType is Idle, but a default RobotRecordType matches no member.
 */
namespace Shared;

public enum RobotRecordType { ALL = 1, COLLECT = 2, MYSELF = 3 }

public enum MakerType { Idle = 0, Work = 1, Complete = 2, Lock = 3 }
