import { toCurrentShape } from '../savedRecords';
import { initialVideoSettings } from '../shared/initialVideoSettings';
import { createSlice } from '../createSlice';
import type { AutoplayOption, VideoPlaybackSettings } from '../types';

type State = { videoNotifications: VideoPlaybackSettings };

/** The connections on which trailers and next videos autoplay. */
export const videoReducer = createSlice({ videoNotifications: initialVideoSettings } as State, {
  /** Each section has at most one selected option. Tapping it again clears it. */
  UPDATE_VIDEO_SETTINGS: (
    { videoNotifications },
    { section: sectionTitle, item }: { section: string; item: Pick<AutoplayOption, 'type'> },
  ) => ({
    videoNotifications: {
      ...videoNotifications,
      data: videoNotifications.data.map((section) =>
        section.section_title.toLowerCase() === sectionTitle.toLowerCase()
          ? {
              ...section,
              data: section.data.map((option) => ({
                ...option,
                selected: option.type === item.type && !option.selected,
              })),
            }
          : section,
      ),
    },
  }),

  RETRIEVE_APP_STATE: (state, savedState: Partial<State>) =>
    // If the user changed the settings before the saved ones were read, keep the new ones.
    state.videoNotifications === initialVideoSettings
      ? { videoNotifications: toCurrentShape(initialVideoSettings, savedState.videoNotifications) }
      : state,
});
