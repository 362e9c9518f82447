using Zemvora2.InGame.Data.Board;
using static Zemvora2.EInGameEffect;

namespace Zemvora2;

// Effects of the floor, and of the actors above the board.
partial class GameEffectController
{
    const float RippleDepth = -1;

    /// <summary>Ripples that run over a tile of water for as long as the stage lasts.</summary>
    public void DisplayWaterWayEffect(WaterwayBoardData water, SceneObject parent)
    {
        var item = GetBoneEffect(DB_WATER_WAY_FLOW, Coordinate.ToPosition(water.index), sortingOrder: 0).Play("play");
        item.Object.SetParent(parent, keepWorld: false);
        item.Object.Depth = RippleDepth;

        var (shape, way) = (water.shape, water.effect_dir_Option ? 1 : -1);
        if (WaterwayBoardData.SHAPE_HORIZONTAL_LIST.Contains(shape))
            (shape, item.Object.Scale) = (1, new(way, 1));
        else if (WaterwayBoardData.SHAPE_VERTICAL_LIST.Contains(shape))
            (shape, item.Object.Scale) = (2, new(1, way));
        item.Figure.Slot("water_way_shape")?.Child?.Play($"shape_{shape}");
    }

    /// <summary>A clock flies from below the board to a block; the callback comes when it is there.</summary>
    public void DisplayTurnBlockMake(int index, ECharacterType colour, Action arrived)
    {
        Throw(SA_TURN_BLOCK_MOVE, "play", EConfig.Screen.TURN_BLOCK_MAKE_POS, index, Arrive, FlightSeconds);

        void Arrive()
        {
            if (!App.IsHeadless)
            {
                var effect = GetBoneEffect(DB_TURN_BLOCK_MAKE, Coordinate.ToPosition(index));
                effect.PlayAndHide("play");
                effect.Figure.Slot("faces")?.Child?.Play($"c_{(int)colour}");
            }
            arrived();
        }
    }
}
