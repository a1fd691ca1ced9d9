/*
 * Exchanges two variables by reference; the tuple reads both before writing either.
 */
namespace MatchThree.Masked;

public static class CommonMethod
{
    public static void Swap<T>(ref T lhs, ref T rhs) => (lhs, rhs) = (rhs, lhs);
}
