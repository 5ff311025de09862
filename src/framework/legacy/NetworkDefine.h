/*
 * Gives the lengths, fill characters and times for packets of text, and access to the stored token
 * and uid.
 */
#pragma once
#include <string>
#include <string_view>

#include "framework/Namespace.h"

namespace game::Tarnex::ClientNetwork::NetworkDefine {

// The total is the sum of the parts, 4 + 8 + 8 = 20, and must change with them. NetworkTcpLong
// sizes its reply buffer by it.
inline constexpr int c_nHeadSignLength = 4, c_nHeadPacketLength = 8, c_nHeadReserveLength = 8, c_nHeadLength = 20;
inline constexpr char c_cHeadPacketChar = '0', c_cHeadReserveChar = ' ';
inline constexpr int c_nMsgIDFormatLength = 8, c_nStatusFormatLength = 4, c_nUABMsgLength = 40, c_nFTCMsgLength = 40,
                     c_nRespSignLength = 4, c_nFDMsgFormatLength = 8, c_nUIDFormatLength = 8, c_nSuffixFormatLength = 4,
                     c_nMsgCacheLength = 1024;
inline constexpr float c_fTimedOut = 15, c_fYieldTime = 0.1f;
inline constexpr std::string_view c_strHeadSign, c_strHeadUpload, c_strHeadDownload, c_strHeadHash, c_strRespOK,
    c_strRespError;

/// Keeps each of the two that is not empty, in memory only.
void PersistenceSave(std::string_view token, std::string_view uid);
// These return references to the stored strings, so a later PersistenceSave shows through them.
// Copy one to keep the old value.
const std::string& Token();
const std::string& UID();
inline const std::string& GetToken() { return Token(); }
inline const std::string& GetUID() { return UID(); }

} // namespace game::Tarnex::ClientNetwork::NetworkDefine
