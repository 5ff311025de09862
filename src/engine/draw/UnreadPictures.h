#pragma once

namespace engine {

/// Until this engine ends, textures are loaded with their size but without their pixels. Decoding takes half the time
/// of a test that draws nothing. A picture that is damaged after its header is not noticed then.
void LeavePicturesUnread();

} // namespace engine
