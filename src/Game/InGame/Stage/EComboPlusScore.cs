namespace Zemvora2;

/// <summary>What a removal gains by the length of the turn's chain. The values are points, so members are looked up by name.</summary>
public enum EComboPlusScore
{
    COMBO_0 = 0,
    COMBO_1 = 0,
    COMBO_2 = 100,
    COMBO_3 = 200,
    COMBO_4 = 500,
    COMBO_5 = 1000,
    COMBO_6 = 2000,
    COMBO_7 = 2000,
}
