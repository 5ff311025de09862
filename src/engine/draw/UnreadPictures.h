#pragma once

namespace engine {

/// Makes textures load with their size but without their pixels, until this engine ends. Decoding takes half the time
/// of a test that draws nothing. A picture that is damaged behind its header is not noticed then.
void LeavePicturesUnread();

} // namespace engine
