import { inTodaysShape } from '../keptRecords';
import { videoSettingsAtStart } from '../shared/videoSettingsStart';
import { slice } from '../slice';
import type { VideoOption, VideoPlaybackSettings } from '../types';

type State = { videoNotifications: VideoPlaybackSettings };

/** On which connections trailers and next videos start by themselves. */
export const videoReducer = slice({ videoNotifications: videoSettingsAtStart } as State, {
  /** One option of a section at most: a tap on the chosen one leaves none. */
  UPDATE_VIDEO_SETTINGS: (
    { videoNotifications },
    { section, item }: { section: string; item: Pick<VideoOption, 'type'> },
  ) => ({
    videoNotifications: {
      ...videoNotifications,
      data: videoNotifications.data.map((old) =>
        old.section_title.toLowerCase() === section.toLowerCase()
          ? {
              ...old,
              data: old.data.map((option) => ({
                ...option,
                selected: option.type === item.type && !option.selected,
              })),
            }
          : old,
      ),
    },
  }),

  RETRIEVE_APP_STATE: (state, kept: Partial<State>) =>
    // Somebody may have chosen before the device has said what it keeps.
    state.videoNotifications === videoSettingsAtStart
      ? { videoNotifications: inTodaysShape(videoSettingsAtStart, kept.videoNotifications) }
      : state,
});
