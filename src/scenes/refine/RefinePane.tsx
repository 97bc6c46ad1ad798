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
export function RefinePane(pane: RefinePaneProps) {
  if (pane.type === TYPES.STREAMING_SERVICES) return <ServicesPane {...pane} />;
  if (pane.type === TYPES.LANGUAGES) return <PreloadedPane {...pane} list="languages" />;
  if (pane.type === TYPES.GENRE) return <PreloadedPane {...pane} list="onboardGenres" />;
  return <OptionChips {...pane} />;
}

function ServicesPane(pane: RefinePaneProps) {
  const { status, errorProps } = useLoadServices(pane.pageName, pane.selectedService);
  if (status === 'loaded') return <OptionChips {...pane} />;
  return (
    <View style={styles.pane}>
      {status === 'loading' ? <LoaderOverlay /> : <EmptyOrErrorView {...errorProps} />}
    </View>
  );
}

/** A pane for options that the app loads on startup. If that failed, the pane loads them itself. */
function PreloadedPane({ list, ...pane }: RefinePaneProps & { list: 'languages' | 'onboardGenres' }) {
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
        <OptionChips {...pane} />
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
