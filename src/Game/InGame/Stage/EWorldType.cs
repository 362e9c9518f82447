/*
 * Numbers the worlds explicitly; 3 to 8 have no member.
 */
namespace Zemvora2;

public enum EWorldType
{
    UNKNOWN = 0,
    ISLAND = 1,
    SPACE = 2,
    ALL = 9,
}
