// How a domestic purchase ended.
#pragma once
#include <string>

enum class PayResultCode {
    计费成功 = 1,
    计费中 = 2,
    配置未找到 = 3,
    计费失败 = 4,
    Paid = 计费成功,
    Paying = 计费中,
    Failed = 计费失败
};

struct PayResult {
    PayResultCode code = PayResultCode::Failed;
    std::string message;
};

/// The numbers that the phone's payment class sends back.
namespace LPaymentResultCode {
inline constexpr int PAYMENT_SUCCESS = 1;
inline constexpr int PAYMENT_FAILED = 2;
inline constexpr int PAYMENT_NORESULT = -1;
inline constexpr int PAYMENT_CANCEL = -9;
inline constexpr int PAYMENT_OPERATORE_CANCEL = 4;
}  // namespace LPaymentResultCode
