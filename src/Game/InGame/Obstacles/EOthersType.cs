namespace Zemvora2.InGame.Layer;

/// <summary>Actors that belong to the whole stage, not to a cell.</summary>
public enum EOthersType
{
    NONE = 0,
    ICE_CREATOR = 1,
    KIDNAPPER = 2,
    BLACK_HOLE = 3,
}
