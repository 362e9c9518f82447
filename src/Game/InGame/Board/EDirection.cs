namespace Zemvora2;

/// <summary>The eight neighbours of a cell.</summary>
public enum EDirection
{
    NONE = -1,
    TOP,
    TR,
    RIGHT,
    BR,
    BOTTOM,
    BL,
    LEFT,
    TL,
    COUNT,
}

/// <summary>The four straight ways of blasts and of gravity.</summary>
public enum EDir
{
    NONE,
    UP,
    DOWN,
    LEFT,
    RIGHT,
}
