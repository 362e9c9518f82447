/*
 * Tells the program what kind of build it is: its stage, version, market number and ids. The first
 * static property to need them loads the file through Instance, and that one object serves until
 * App.Resetting drops it or Use replaces it. ByDeploy picks the version and market number that
 * belong to the stage. A file that is missing or can't be read gives the default settings, which
 * count as DEV. Changes made through the setters here stay in memory, and a reset loses those kept
 * in the instance.
 */
using KzmGameService;

namespace KzmGameService
{
    /// <summary>Who a build is for.</summary>
    public enum EDeploy
    {
        /// <summary>
        /// The settings file stores these numbers, and logging compares them by size, as in Deploy
        /// &lt; STAGE. Keep both the values and their order, from development to players.
        /// </summary>
        DEV = 0,
        DEV_STABLE = 1,
        STAGE = 2,
        SERVICE = 3,
    }
}

namespace Corvialta
{
    /// <summary>What this build is: for whom, which version, which ids. Read from "BuildSettings.json" beside the program.</summary>
    public sealed class KzmBuildSettings
    {
        /// <summary>The version of the settings' layout, and the file's name and ending in a build project.</summary>
        public const string VERSION = "v2.0.1",
            SettingsAssetName = "BuildSettings",
            SettingsAssetExtension = ".asset";

        /// <summary>
        /// Null means not loaded yet.
        /// </summary>
        static KzmBuildSettings? _instance;

        /// <summary>
        /// The next use after a reset reads the file again, which also drops settings that were set
        /// by Use.
        /// </summary>
        static KzmBuildSettings() => App.Resetting += static () => _instance = null;

        int appId;
        /// <summary>
        /// Also the stage of settings made without a file.
        /// </summary>
        EDeploy deploy = EDeploy.DEV;
        bool includeDebugInfo,
            plaro_inspection_mode;
        string slackChannel = "",
            devVersion = "",
            stageVersion = "",
            serviceGoogleVersion = "",
            build_num = "";
        /// <summary>
        /// The 4 belongs to crossPromotion_appId alone; the other numbers start at 0.
        /// </summary>
        int devMarket,
            stageMarket,
            serviceGoogleMarket,
            stageBuildCount,
            crossPromotion_appId = 4;

        public string serviceAppleVersion { get; private init; } = "";
        public int serviceAppleMarket { get; private init; }

        // Switches for the tools that make a build.
        public bool CleansBuild { get; private init; }
        public bool ChecksManifest { get; private init; }
        public bool UploadsBuild { get; private init; }

        /// <summary>
        /// Static, so unlike the settings in the instance it keeps its value through a reset.
        /// </summary>
        public static string BUILD_EXTENSIONS_DIR { get; set; } = "/usr/local/lib";

        /// <summary>
        /// Load gives default settings when the file fails, and those are kept too: the file isn't
        /// tried again before a reset.
        /// </summary>
        public static KzmBuildSettings Instance =>
            _instance ??= Load(Path.Combine(Device.ShippedFolder, SettingsAssetName + ".json"));

        public static EDeploy Deploy => Instance.deploy;
        public static int DEPLOY_LEVEL => (int)Deploy;
        public static bool IsDev => Deploy == EDeploy.DEV;
        public static bool IsDevStable => Deploy == EDeploy.DEV_STABLE;
        public static bool IsStage => Deploy == EDeploy.STAGE;
        public static bool IsService => Deploy == EDeploy.SERVICE;
        /// <summary>
        /// DEV and DEV_STABLE share the dev version; a service build takes the Google one.
        /// </summary>
        public static string CLIENT_VERSION =>
            ByDeploy(Instance.devVersion, Instance.stageVersion, Instance.serviceGoogleVersion);
        public static int MARKET_VERSION =>
            ByDeploy(Instance.devMarket, Instance.stageMarket, Instance.serviceGoogleMarket);
        /// <summary>
        /// A stage build counts from 1, even when the file says 0. Other builds give 0, whatever
        /// the file says.
        /// </summary>
        public static int BUILD_COUNT => IsStage ? Math.Max(1, Instance.stageBuildCount) : 0;
        /// <summary>
        /// The switch in the file is not enough: in STAGE and SERVICE builds this stays false.
        /// </summary>
        public static bool INCLUDE_DEBUG_INFO => Instance.includeDebugInfo && (IsDev || IsDevStable);
        public static string BuildNumber => Instance.build_num;
        public static int APP_ID => Instance.appId;
        public static int XPROMO_APP_ID => Instance.crossPromotion_appId;

        /// <summary>Holds a secret; never logged.</summary>
        public static string SLACK_CHANNEL_URL => Instance.slackChannel;

        /// <summary>
        /// The setter changes the loaded settings only, not the file.
        /// </summary>
        public static bool PLARO_INSPECTION_MODE
        {
            get => Instance.plaro_inspection_mode;
            set => Instance.plaro_inspection_mode = value;
        }

        /// <summary>1 when this build is newer than the target or there is none, -1 when it is older.</summary>
        public static int CompareVersion(string? target) =>
            target is null ? 1 : Zemvora2.KZMCommon.CompareParts(CLIENT_VERSION, target);

        /// <summary>
        /// Sets the values of all the stages that ByDeploy chooses from, so CLIENT_VERSION and
        /// MARKET_VERSION give the new ones whatever the stage, provided this is the current
        /// Instance. The Apple values stay as they are.
        /// </summary>
        public void ChangeClientVersionAndMarketVersion(string version, int market)
        {
            devVersion = stageVersion = serviceGoogleVersion = version;
            devMarket = stageMarket = serviceGoogleMarket = market;
        }

        /// <summary>Logs, for each extension of the build, what its manifest needs beyond these entries.</summary>
        public static void CheckLibsAndroidManifest(
            ISet<string> usesPermissions,
            ISet<string> permissions,
            ISet<string> usesFeatures,
            ISet<string> applications
        ) =>
            new ManifestCheck(usesPermissions, permissions, usesFeatures, applications).Run(
                Path.GetFullPath(Path.Combine("build.config.d", "config.json")),
                BUILD_EXTENSIONS_DIR
            );

        // Steps of the build tools, which have nothing to do in the running program.
        public void Save() { }

        public void CheckValidation() { }

        public void CheckMainActivity() { }

        public void CheckAndroidManifest() { }

        public void CheckAndroidManifestValidation(string manifestPath) { }

        /// <summary>
        /// The caller works out all three values before one is chosen. Numbers outside EDeploy can
        /// get here, since the cast in Read checks no range; they take the service value.
        /// </summary>
        static T ByDeploy<T>(T dev, T stage, T service) =>
            Deploy switch
            {
                EDeploy.DEV or EDeploy.DEV_STABLE => dev,
                EDeploy.STAGE => stage,
                _ => service,
            };

        /// <summary>Replaces the settings, as tests and tools do.</summary>
        public static void Use(JsonNode settings) => _instance = Read(settings);

        static KzmBuildSettings Load(string path)
        {
            try
            {
                // A missing file is a normal case and is not logged.
                return File.Exists(path) ? Read(JsonNode.Parse(File.ReadAllText(path))) : new();
            }
            catch (Exception error) when (error is FormatException or IOException)
            {
                // KzmDebug would be no help here: its Active is set from IsService, which itself
                // waits for this load.
                Log.Exception(error, $"{path} can't be read; this counts as a development build");
                return new();
            }
        }

        /// <summary>
        /// Copies the file's entries by name, so a new setting has no effect until it is added
        /// here. The cross promotion id is checked with Has, so that a file without it gives 4, the
        /// same as having no file.
        /// </summary>
        static KzmBuildSettings Read(JsonNode node) =>
            new()
            {
                appId = node["appId"].AsInt,
                deploy = (EDeploy)node["deploy"].AsInt,
                includeDebugInfo = node["includeDebugInfo"].AsBool,
                slackChannel = node["slackChannel"].Value,
                devVersion = node["devVersion"].Value,
                devMarket = node["devMarket"].AsInt,
                stageVersion = node["stageVersion"].Value,
                stageMarket = node["stageMarket"].AsInt,
                stageBuildCount = node["stageBuildCount"].AsInt,
                serviceGoogleVersion = node["serviceGoogleVersion"].Value,
                serviceGoogleMarket = node["serviceGoogleMarket"].AsInt,
                crossPromotion_appId = node.Has("crossPromotion_appId") ? node["crossPromotion_appId"].AsInt : 4,
                serviceAppleVersion = node["serviceAppleVersion"].Value,
                serviceAppleMarket = node["serviceAppleMarket"].AsInt,
                plaro_inspection_mode = node["plaro_inspection_mode"].AsBool,
                CleansBuild = node["cleansBuild"].AsBool,
                ChecksManifest = node["checksManifest"].AsBool,
                UploadsBuild = node["uploadsBuild"].AsBool,
                build_num = node["build_num"].Value,
            };
    }
}
