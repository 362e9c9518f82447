namespace KzmFcm;

/// <summary>What the push plug-in can be asked. It is sent by name.</summary>
public enum KzmFcmAction
{
    INITIALIZE,
    GET_FCM_TOKEN,
}

/// <summary>The vocabulary of the push plug-in's messages.</summary>
public static class KzmFcmStringKeys
{
    /// <summary>Of the plug-in's interface.</summary>
    public const string VERSION = "11.0.4";

    public static class Params
    {
        public const string action = "action";
        public const string result = "result";
        public const string error = "error";
        public const string statusCode = "status";
        public const string statusMessage = "message";
        public const string registration_id = "registration_id";
        public const string senderId = "senderId";
        public const string main_activity_name = "main_activity_name";
    }
}

/// <summary>One request to the push plug-in.</summary>
public class KzmAndroidFcmCall(KzmFcmAction action)
{
    public KzmFcmAction getAction() => action;

    public JsonNode makeDefaultParam()
    {
        var data = JsonNode.Object();
        data[KzmFcmStringKeys.Params.action] = action.ToString();
        return data;
    }

    public virtual string getParamString() => makeDefaultParam().ToString();
}
