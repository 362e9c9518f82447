namespace Zemvora2;

public sealed class WormHoleHandler : UnhurtHandler;
