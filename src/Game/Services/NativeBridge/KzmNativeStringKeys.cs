/*
 * Names the keys that requests and answers share with the native side. KzmNativeCall and its
 * derived classes write some of them, while CorvialtaResponseHandler and the network handler of
 * CorvialtaNativeExtension read others. A key's value is part of the message format, so it can
 * change only together with the plug-in that reads or writes it, whereas the constant's own name
 * is free.
 */
namespace KZM_Common;

/// <summary>The vocabulary of the native plug-in's messages.</summary>
public static class KzmNativeStringKeys
{
    /// <summary>Of the plug-in's interface.</summary>
    public const string VERSION = "1.0.10";

    public static class Params
    {
        /// <summary>
        /// Stands in requests and answers alike: a request is sent with it, and the answer's
        /// handlers are looked up by it.
        /// </summary>
        public const string action = "action";
        /// <summary>
        /// Holds the object that complete callbacks receive; status is read inside it, not beside
        /// it.
        /// </summary>
        public const string result = "result";
        /// <summary>
        /// Its counterpart in a failed answer: code and the message text are read inside it.
        /// </summary>
        public const string error = "error";
        public const string code = "code";
        public const string status = "status";
        /// <summary>
        /// Has the same text as the key message below. This one is read from an answer's error, the
        /// other is written into requests.
        /// </summary>
        public const string statusMessage = "message";
        public const string type = "type";
        /// <summary>
        /// Used for adding and for cancelling a notification, so that the second can name the
        /// first.
        /// </summary>
        public const string alarmId = "alarmId";
        public const string time = "time";
        public const string message = "message";
        public const string title = "title";
        public const string iconId = "iconId";
        public const string counter = "counter";
        public const string text = "text";
        public const string okay = "okay";
        public const string cancel = "cancel";
        public const string bgImageName = "bgImageName";
        public const string titleColor = "titleColor";
        public const string msgColor = "msgColor";
        public const string titleSize = "titleSize";
        public const string msgSize = "msgSize";
        public const string device_name = "device_name";
        public const string carrier = "carrier";
        public const string country = "country";
        public const string os_version = "os_version";
        public const string app_params = "app_params";
        public const string timezone = "timezone";
        public const string timeoffset = "timeoffset";
        public const string free_space_mb = "free_space_mb";
        public const string version_name = "version_name";
        public const string local_country = "local_country";
        public const string network_country = "network_country";
        public const string sim_state = "sim_state";
        public const string registration_id = "registration_id";
        /// <summary>
        /// Read from the result of CHANGED_NETWORK_STATUS and passed on to the listeners.
        /// </summary>
        public const string networkType = "networkType";
        public const string largePictureUrl = "largePictureUrl";
        public const string largeImageUrl = "largeImageUrl";
        public const string permission = "permission";
        public const string install_referer = "install_referer";
        public const string uuid = "uuid";
        public const string is_enable = "is_enable";
        public const string image_file_name = "image_file_name";
        public const string main_activity_name = "main_activity_name";
        public const string add_friend = "add_friend";
        public const string language = "language";
        public const string profile_scope = "profile_scope";
        public const string value = "value";
        public const string key = "key";
        public const string init_with_identifier = "init_with_identifier";
        public const string access_group = "access_group";
    }
}
