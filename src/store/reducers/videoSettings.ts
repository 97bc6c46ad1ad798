import { toCurrentShape } from '../savedRecords';
import { initialVideoSettings } from '../shared/initialVideoSettings';
import { slice } from '../slice';
import type { VideoOption, VideoPlaybackSettings } from '../types';

type State = { videoNotifications: VideoPlaybackSettings };

/** The connections on which trailers and next videos autoplay. */
export const videoReducer = slice({ videoNotifications: initialVideoSettings } as State, {
  /** Each section has at most one selected option. Tapping it again clears it. */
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
    // The user may have changed the settings before the stored ones were read.
    state.videoNotifications === initialVideoSettings
      ? { videoNotifications: toCurrentShape(initialVideoSettings, kept.videoNotifications) }
      : state,
});
