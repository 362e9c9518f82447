namespace Zemvora2.InGame.Data.Board;

/// <summary>Ice of one to five layers.</summary>
public sealed class IceTileBoardData : BoardData
{
    public override bool HaveBindCustomData => false;

    public override void BindCustomData()
    {
        if (Kind is >= EBoardType.ICE_TILE and <= EBoardType.ICE_MAX)
            hp = type - 1;
    }
}

/// <summary>One to five coloured layers.</summary>
public sealed class RainbowTileBoardData : BoardData
{
    /// <summary>So many codes each colour has.</summary>
    public const int Levels = EBoardType.RAINBOW_VANU - EBoardType.RAINBOW_TIRPO;

    public override bool HaveBindCustomData => false;

    public override void BindCustomData()
    {
        if (Kind is >= EBoardType.RAINBOW_TIRPO and <= EBoardType.RAINBOW_WIXA_MAX)
            hp = (type - (int)EBoardType.RAINBOW_TIRPO) % Levels + 1;
    }
}

/// <summary>A gate of two by two cells.</summary>
public sealed class TeleporterBoardData : BoardData
{
    /// <summary>After so many turns it works again; 0: in every turn.</summary>
    public int activity_turn;
}

/// <summary>A piece of the carpet that a roller has laid out.</summary>
public sealed class CarpetTileBoardData : BoardData
{
    public enum CarpetType
    {
        CORNER = 1,
        LINE = 2,
        CORNER_END = 3,
        LINE_END = 11,
    }

    public int carpet_type;

    // How its picture is turned and mirrored.
    public int rotation;
    public int scale_x;
    public int scale_y;

    /// <summary>The roller's cell.</summary>
    public int roller_index;

    public override void Export(JsonNode json)
    {
        base.Export(json);
        json["carpet_type"] = carpet_type;
        json["rotation"] = rotation;
        json["scale_x"] = scale_x;
        json["scale_y"] = scale_y;
        json["roller_index"] = roller_index;
    }
}
