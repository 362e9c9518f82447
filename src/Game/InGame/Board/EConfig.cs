namespace Zemvora2;

/// <summary>The fixed measures and times of the board. Only the board's size changes, once for each stage.</summary>
public static class EConfig
{
    public static class Screen
    {
        public const int BASE_GAME_WIDTH = 640;
        public const int BASE_GAME_HEIGHT = 1136;

        /// <summary>The standard side of a board.</summary>
        public const int REGULAR_SIZE = 8;

        /// <summary>How far the board sits below the frame's middle.</summary>
        public const int DISTANCE_Y = 40;
        public const int BLOCK_RANGE_X = (BASE_GAME_WIDTH - REGULAR_SIZE * TileObject.WIDTH) / 2;
        public const int BLOCK_RANGE_Y = (BASE_GAME_HEIGHT - REGULAR_SIZE * TileObject.HEIGHT) / 2;

        /// <summary>Where the middle of the upper left cell lies.</summary>
        public const int START_POS_X = BLOCK_RANGE_X + TileObject.HALF_WIDTH;
        public const int START_POS_Y =
            BLOCK_RANGE_Y + TileObject.HALF_HEIGHT + TileObject.HEIGHT * (REGULAR_SIZE - 1) - DISTANCE_Y;

        /// <summary>Columns of the played board.</summary>
        public static int HORIZONTAL { get; private set; } = REGULAR_SIZE;

        /// <summary>Rows of the played board.</summary>
        public static int VERTICAL { get; private set; } = REGULAR_SIZE;
        public static int BLOCK_TOTAL { get; private set; } = REGULAR_SIZE * REGULAR_SIZE;

        public static readonly Vector2 TURN_BLOCK_MAKE_POS = new(178, 75);
        public static readonly Vector2 CENTER_POS = new(BASE_GAME_WIDTH * 0.5f, BASE_GAME_HEIGHT * 0.5f);

        static Screen() => App.Resetting += static () => SetBoardSize(REGULAR_SIZE, REGULAR_SIZE);

        /// <summary>Called when a stage is selected, before anything of its board is made.</summary>
        public static void SetBoardSize(int columns, int rows)
        {
            ArgumentOutOfRangeException.ThrowIfLessThan(columns, 1);
            ArgumentOutOfRangeException.ThrowIfLessThan(rows, 1);
            (HORIZONTAL, VERTICAL, BLOCK_TOTAL) = (columns, rows, columns * rows);
        }
    }

    /// <summary>The size of one cell.</summary>
    public static class TileObject
    {
        public const int WIDTH = 70,
            HEIGHT = 70,
            HALF_WIDTH = 35,
            HALF_HEIGHT = 35,
            MARGIN_WIDTH = 0,
            MARGIN_HEIGHT = -21;
    }

    /// <summary>Times in seconds, distances in units of the board.</summary>
    public static class InGameSetting
    {
        const float UsualAcceleration = 2000,
            UsualMaxSpeed = 18;

        static InGameSetting() =>
            App.Resetting += static () =>
                (BLOCK_MOVING_ACCELERATION, BLOCK_MOVING_MAX_SPEED) = (UsualAcceleration, UsualMaxSpeed);

        /// <summary>Only without the table ingame_animation, which replaces it and the speed below when a stage starts.</summary>
        public static float BLOCK_MOVING_ACCELERATION { get; set; } = UsualAcceleration;

        /// <summary>The most that a falling block moves in one frame.</summary>
        public static float BLOCK_MOVING_MAX_SPEED { get; set; } = UsualMaxSpeed;

        public const float DOUBLE_RNADOM_EFFECT_PLAY_TIME = 1.5f;
        public const float BLOCK_SWAP_TIME = 0.15f;
        public const float BLOCK_MOVE_TO_SP_BLOCK_TIME = 0.2f;
        public const float BLOCK_EXPLODE_TIME = 0.15f;
        public const float MISSION_EFFECT_MOVE_SPEED = 0.7f;
        public const float MATCHABLE_MISSION_BLOCK_DRIVEN_TIME = 0.2f;
        public const float SPECIAL_BLOCK_EFFECT_TIME_PER_BLOCK = 0.5f / Screen.REGULAR_SIZE;

        /// <summary>A bolt turns to its target, flies there, and strikes a moment after it has set out.</summary>
        public const float LIGHTNING_ROTATION_SPEED = 0.35f,
            LIGHTINIG_MOVING_SPEED = 0.25f,
            LIGHTINIG_TARGET_EXPLODE_TERM = 0.15f;

        /// <summary>In a staggered slide a row waits for each row that has started, and for each that lies below it.</summary>
        public const float SLIDING_SPEED = 0.025f,
            SLIDING_GAP = 0.006f;

        /// <summary>Stand in a path in place of a cell: before that of a new block, and after that of a block that leaves at its goal.</summary>
        public const int CREATED_BLOCK_FLAG = 0xFFFF,
            TRIGGER_BLOCK_ARRIVED_FLAG = 9999;
    }
}
