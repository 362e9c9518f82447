namespace CrossPromotion;

public enum DEPLOY
{
    DEV = 0,
    STAGE = 1,
    SERVICE = 2,
}

public enum ANDROID_MARKET
{
    GOOGLE = 0,
    ONE_STORE = 1,
}

/// <summary>What a promotion asks of the player in the promoted app. Tables name it by these words.</summary>
public enum RequiredKey
{
    NONE = -1,
    install = 0,
    goal_stage = 1,
    play_count = 2,
    app_link = 3,
    MAX = 4,
}

/// <summary>The keys of the table "system".</summary>
public static class CSystemID
{
    public const string exclude_dup_tutorial = "exclude_dup_tutorial",
        daily_cp_expire_day = "daily_cp_expire_day",
        promo_count_by_weight = "promo_count_by_weight",
        promo_count_by_order = "promo_count_by_order",
        enable_get_all_user_promo_v2 = "enable_get_all_user_promo_v2";
}

/// <summary>What one banner shows, and where it leads.</summary>
public sealed class BannerInfo
{
    public enum Position
    {
        NONE = 0,
        SHOP = 1,
        POPUP_QUIT = 2,
    }

    public const int NoPromotion = -1;

    public Position position;
    public int promo_id;
    public int app_id;
    public string banner_img_url = "";
    public string app_name = "";
}
