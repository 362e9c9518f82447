// The stack's class has the name of its namespace: elsewhere it is called by another one.
global using KzmPopupManager;
global using PopupStack = KzmPopupManager.KzmPopupManager;
