import { useEffect, useEffectEvent, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { refreshOptions } from '@/account/preferences/optionLists';
import type { SelectedService } from '@/components/filter/listRequest';
import { EmptyOrErrorView } from '@/components/page/error/EmptyOrErrorView';
import { LoaderOverlay } from '@/components/ui/loading/LoaderOverlay';
import { SelectableChip } from '@/components/ui/button/SelectableChip';
import { REFINE_DETAILS_SCREENS as TYPES } from '@/constants/sortAndRefine';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { useContextStore } from '@/context-store/StoreProvider';
import { getOnboardingData } from '@/store/selectors';
import type { RefineType } from '@/store/types';
import { moderateScale } from '@/theme/scale';
import { getRefineOptions, REFINE_TYPES } from './refineTypes';
import { useLoadServices } from './useLoadServices';

type RefinePaneProps = { type: RefineType; pageName: string; selectedService?: SelectedService };

/** Selecting an option updates both stores, but the list of titles only changes once the user taps "Filter". */
export function RefinePane(props: RefinePaneProps) {
  if (props.type === TYPES.STREAMING_SERVICES) return <ServicesPane {...props} />;
  if (props.type === TYPES.LANGUAGES) return <PreloadedPane {...props} list="languages" />;
  if (props.type === TYPES.GENRE) return <PreloadedPane {...props} list="onboardGenres" />;
  return <OptionChips {...props} />;
}

function ServicesPane(props: RefinePaneProps) {
  const { status, errorProps } = useLoadServices(props.pageName, props.selectedService);
  if (status === 'loaded') return <OptionChips {...props} />;
  return (
    <View style={styles.pane}>
      {status === 'loading' ? <LoaderOverlay /> : <EmptyOrErrorView {...errorProps} />}
    </View>
  );
}

/** A pane for options that the app loads on startup. If that failed, the pane loads them itself. */
function PreloadedPane({ list, ...props }: RefinePaneProps & { list: 'languages' | 'onboardGenres' }) {
  const { data, loading } = useSelector(getOnboardingData)[list];
  const isListMissing = data.length === 0;
  const [isRequesting, setIsRequesting] = useState(isListMissing && !loading);
  const [hasLoaded, setHasLoaded] = useState(false);

  const load = async () => {
    setIsRequesting(true);
    setHasLoaded((await refreshOptions(list)) === 'loaded');
    setIsRequesting(false);
  };
  const loadMissingList = useEffectEvent(() => isRequesting && load());
  useEffect(() => void loadMissingList(), []);

  const isWaiting = loading || isRequesting;
  return (
    <View style={styles.pane}>
      {isListMissing && !isWaiting ? (
        <EmptyOrErrorView isEmpty={hasLoaded} errorKey="refineerror" handleTryAgain={load} />
      ) : (
        <OptionChips {...props} />
      )}
      {isWaiting && <LoaderOverlay />}
    </View>
  );
}

function OptionChips({ type, pageName }: RefinePaneProps) {
  const state = useSelector(getOnboardingData);
  const services = useContextStore((context) => context.streamingServices);
  const { tapAction } = REFINE_TYPES[type]!;
  return (
    <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.options}>
      {getRefineOptions(type, pageName, state, services).map((option) => (
        <SelectableChip
          key={option.key}
          title={option.title ?? ''}
          subTitle={option.subTitle}
          circleIconText={option.letter ?? undefined}
          cardCircleView={styles.letter}
          icon={option.logo}
          enabled={option.isSelected}
          onPress={() => dispatchBoth(tapAction, { pageName, item: option.item } as never)}
          buttonStyle={styles.chip}
          textStyle={!option.logo && !option.letter && styles.text}
        />
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  pane: { flex: 1 },
  options: { paddingBottom: moderateScale(150) },
  chip: { width: 'auto' },
  letter: { width: moderateScale(33), height: moderateScale(33), marginHorizontal: moderateScale(14) },
  text: { marginHorizontal: moderateScale(15) },
});
