/*
 * Sending a message id consists of one UNBUILT marker.
 */
#include "net/GvRequest.h"

void GvRequest::Send(uint32_t moduleMsgId) { UNBUILT("GvRequest.Send"); }
