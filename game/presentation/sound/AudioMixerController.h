#pragma once
namespace presentation {

// Gives the player's two volumes, 0 to 1, to the mixer, in decibels.
class AudioMixerController {
 public:
  void SetSoundVolume(float volume) const;
  void SetMusicVolume(float volume) const;
  static float GetVolumeValue(float volume);  // steep where it is quiet, flat where it is loud
};

}  // namespace presentation
