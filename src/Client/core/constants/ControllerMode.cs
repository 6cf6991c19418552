/*
 * Names three integer modes, numbered from 0, as compile-time constants.
 */
namespace Client;

public static class ControllerMode
{
    public const int MODEL_NULL = 0;
    public const int MODEL_ONE = 1;
    public const int MODEL_TWO = 2;
}
