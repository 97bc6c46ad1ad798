import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { PageContainer } from '@/components/page/PageContainer';
import { ScreenHeader } from '@/components/page/header/ScreenHeader';
import { AppText } from '@/components/ui/text/AppText';
import { Image } from '@/platform/Image';
import { videoSettingAction } from '@/store/actions/preferences';
import type { RootState } from '@/store/rootReducers';
import { store } from '@/store/store';
import type { AutoplayOption } from '@/store/types';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { ToggleSwitch } from './ToggleSwitch';

const TRAILERS = { icon: IMAGES.playbak, description: UI_TEXT.moviesShowsTrailers };
const NEXT_VIDEO = { icon: IMAGES.for, description: UI_TEXT.autoPlayNext };

function toggleOption(sectionTitle: string, option: AutoplayOption): void {
  analyticsTracker.track('myprofile_videoplayback_settings_changed', {
    eventAction: sectionTitle.toLowerCase() === 'trailers' ? 'vid_autoplay_settings' : 'next_vid_settings',
    eventLabel: `${option.title}/${option.selected ? 'off' : 'on'}`,
  });
  store.dispatch(videoSettingAction({ item: option, section: sectionTitle }));
}

/** Lets users choose on which connections trailers and the next video play automatically. */
export function VideoPlaybackSettingsScreen() {
  const sections = useSelector((state: RootState) => state.videoReducer.videoNotifications.data);
  useEffect(() => void analyticsTracker.screenView('/Video Settings'), []);
  return (
    <PageContainer hideHeader>
      <ScreenHeader title="Video Playback" />
      {sections.map(({ section_title, data }, index) => {
        // The first section is about trailers, the second about the next video.
        const { icon, description } = index === 0 ? TRAILERS : NEXT_VIDEO;
        return (
          <View key={section_title} style={styles.card}>
            <Image source={icon} tintColor={color.softText} contentFit="contain" style={styles.icon} />
            <View style={styles.column}>
              <AppText text={section_title} heading="section" fontStyle="medium" style={styles.heading} />
              <AppText text={description} style={styles.description} />
              {data.map((option) => (
                <View key={option.type} style={styles.option}>
                  <AppText
                    text={option.title}
                    fontStyle="medium"
                    style={[styles.optionLabel, option.selected && styles.selectedLabel]}
                  />
                  <ToggleSwitch
                    label={`${section_title}: ${option.title}`}
                    isActive={option.selected}
                    onPress={() => toggleOption(section_title, option)}
                  />
                </View>
              ))}
            </View>
          </View>
        );
      })}
    </PageContainer>
  );
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    marginTop: moderateScale(16),
    marginHorizontal: PAGE_MARGIN,
    padding: moderateScale(16),
    borderRadius: moderateScale(10),
    backgroundColor: color.popup,
  },
  icon: { width: moderateScale(22), height: moderateScale(22), marginTop: moderateScale(10) },
  column: { flex: 1, marginLeft: moderateScale(10) },
  heading: { color: color.white, fontSize: moderateScale(16) },
  description: {
    marginTop: moderateScale(4),
    color: color.captionText,
    fontSize: moderateScale(12),
  },
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginTop: moderateScale(15),
  },
  optionLabel: { color: color.captionText, fontSize: moderateScale(14) },
  selectedLabel: { color: color.activeText },
});
