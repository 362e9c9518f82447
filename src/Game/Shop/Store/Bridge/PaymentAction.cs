/*
 * Names the actions and JSON keys that requests and answers share. PaymentCall writes an action as
 * its member's name, and PaymentResponseHandler finds the waiting requests by that same name, so
 * renaming a member changes what the plug-in is sent and must answer with.
 */
namespace Zemvora2;

/// <summary>What the store's plug-in is asked for. Requests and answers carry the member's name.</summary>
public enum PaymentAction
{
    UNKNOWN = 0,
    INITIALIZE = 1,
    PURCHASE = 2,
    CHECK_UNFINISHED_PAYMENT = 3,
    CLEAR_HISTORY = 4,
    CLEAR_HISTORY_ALL = 5,
    GET_PRODUCT_INFO = 6,
    PAYMENT_RESTORE = 7,
    REQUEST_REVIEW = 8,
}

public static class PaymentStringKeys
{
    /// <summary>The JSON keys of requests and answers.</summary>
    public static class Params
    {
        /// <summary>
        /// The values, not the constants' names, go into the JSON, and the two can differ:
        /// statusCode is "status" and tID is "tid".
        /// </summary>
        public const string action = "action",
            result = "result",
            error = "error",
            statusCode = "status",
            developerPayload = "developerPayload",
            statusMessage = "statusMessage",
            orderId = "orderId",
            extraData = "extraData",
            productId = "productId",
            testMode = "testMode",
            itemId = "itemId",
            itemType = "itemType",
            itemIds = "itemIds",
            subsIds = "subsIds",
            purchaseInfo = "purchaseInfo",
            purchaseData = "purchaseData",
            productInfo = "productInfo",
            signedData = "signedData",
            signature = "signature",
            tID = "tid";
    }
}
