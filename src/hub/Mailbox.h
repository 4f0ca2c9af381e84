#pragma once

/// Mails that were not opened yet. The chat's service keeps them.
int UnreadMails();
