/*
 * Numbers recruitment types and states from 1, so 0 matches none.
 */
namespace Shared;

public enum RecruitType { Normal = 1, NEWS = 2, GUILD = 3 }

public enum RecruitState { Random = 1, Buy = 2, Owner = 3, Overdue = 4 }
