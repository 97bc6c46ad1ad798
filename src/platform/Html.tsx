import { useReducer, useRef, useState, type ReactNode } from 'react';
import { Image, Text, View, type StyleProp, type TextStyle } from 'react-native';
import { parseDocument } from 'htmlparser2';
import { parseFromServer, webUrl } from '@/constants/shapes';
import { ignoreAccidentalTaps } from '@/utils/lastPress';
import { isWebUrl } from './isWebUrl';
import { retryImageLater } from './failedImages';

type HtmlProps = {
  html: string;
  style?: StyleProp<TextStyle>;
  /** Styles by tag name, such as "p". They override the default styles. */
  tagStyles?: Record<string, TextStyle>;
  onPressLink: (url: string) => void;
};

type Node = ReturnType<typeof parseDocument>['children'][number];
type Tag = Extract<Node, { attribs: unknown }>;

const isTag = (node: Node): node is Tag => 'attribs' in node;

const DEFAULT_TAG_STYLES: Record<string, TextStyle> = {
  a: { textDecorationLine: 'underline' },
  b: { fontWeight: 'bold' },
  strong: { fontWeight: 'bold' },
  i: { fontStyle: 'italic' },
  em: { fontStyle: 'italic' },
  u: { textDecorationLine: 'underline' },
  h1: { fontWeight: 'bold', fontSize: 24, lineHeight: 32 },
  h2: { fontWeight: 'bold', fontSize: 21, lineHeight: 29 },
  h3: { fontWeight: 'bold', fontSize: 18, lineHeight: 26 },
  h4: { fontWeight: 'bold' },
  blockquote: { fontStyle: 'italic' },
};

const BLOCK_TAGS = new Set(
  'p div section article header footer figure figcaption h1 h2 h3 h4 h5 h6 ul ol li blockquote table tbody tr img'.split(
    ' ',
  ),
);

const HIDDEN_TAGS = new Set('script style head title template noscript iframe object'.split(' '));

/** Renders HTML from a server with React Native components, so that nothing in it can run. */
export function Html({ html, style, tagStyles, onPressLink }: HtmlProps) {
  const getTagStyles = ({ name }: Tag) => [DEFAULT_TAG_STYLES[name], tagStyles?.[name]];

  const renderInline = (node: Node, key: number): ReactNode => {
    if (node.type === 'text') return node.data.replace(/[ \t\r\n\f]+/g, ' ');
    if (!isTag(node)) return null;
    if (node.name === 'br') return '\n';
    const url = node.name === 'a' && parseFromServer(webUrl, node.attribs.href);
    return (
      <Text
        key={key}
        style={getTagStyles(node)}
        {...(url && {
          accessibilityRole: 'link',
          onPress: ignoreAccidentalTaps(() => onPressLink(url)),
        })}
      >
        {node.children.map(renderInline)}
      </Text>
    );
  };

  const renderBlocks = (nodes: Node[], textStyle: StyleProp<TextStyle>): ReactNode[] =>
    groupIntoParagraphs(nodes).map((block, index) => {
      if (Array.isArray(block))
        return (
          <Text key={index} style={[textStyle, { marginBottom: 12 }]}>
            {index === 0 && getListMarker(block[0].parent)}
            {block.map(renderInline)}
          </Text>
        );
      if (block.name === 'img')
        return <HtmlImage key={index} url={parseFromServer(webUrl, block.attribs.src)} />;
      const indent = block.name === 'li' || block.name === 'blockquote' ? 14 : 0;
      return (
        <View key={index} style={{ paddingLeft: indent }}>
          {renderBlocks(block.children, [textStyle, getTagStyles(block)])}
        </View>
      );
    });

  return <View>{renderBlocks(parseDocument(html).children, style)}</View>;
}

/** Groups adjacent text and inline tags into paragraphs. Block tags stay separate, and hidden tags are left out. */
function groupIntoParagraphs(nodes: Node[]): (Node[] | Tag)[] {
  const blocks: (Node[] | Tag)[] = [];
  for (const node of nodes) {
    if (isTag(node) && HIDDEN_TAGS.has(node.name)) continue;
    const lastBlock = blocks[blocks.length - 1];
    if (isTag(node) && isBlock(node)) blocks.push(node);
    else if (Array.isArray(lastBlock)) lastBlock.push(node);
    else if (node.type !== 'text' || node.data.trim()) blocks.push([node]);
  }
  return blocks;
}

const isBlock = (tag: Tag): boolean =>
  BLOCK_TAGS.has(tag.name) || tag.children.some((child) => isTag(child) && isBlock(child));

function getListMarker(parent: Node['parent']): string {
  if (!parent || !('name' in parent) || parent.name !== 'li') return '';
  const list = parent.parent;
  if (!list || !('name' in list) || list.name !== 'ol') return '•  ';
  return `${list.children.filter(isTag).indexOf(parent) + 1}.  `;
}

function HtmlImage({ url }: { url?: string }) {
  const [aspectRatio, setAspectRatio] = useState(16 / 9);
  const [attempt, retry] = useReducer((count: number) => count + 1, 0);
  const imageKey = useRef(null);
  if (!isWebUrl(url)) return null;
  return (
    <Image
      key={attempt}
      source={{ uri: url }}
      resizeMode="contain"
      style={{ width: '100%', aspectRatio, marginBottom: 12 }}
      onLoad={({ nativeEvent: { source } }) => source?.height && setAspectRatio(source.width / source.height)}
      onError={() => retryImageLater(imageKey, retry)}
    />
  );
}
