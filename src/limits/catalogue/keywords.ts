/*
 * Maps every governed limit to the English and Arabic phrases that point to it. `keywordsOf` joins
 * both lists of one key, English first, into a single list that no longer tells the languages
 * apart. The record is typed over all parameter keys, so a limit added without an entry does not
 * compile. Phrases need not be unique: both oxygen limits list the same ones, and "ladder in the
 * trench" contains the "ladder" of another limit, so a match can point to several limits.
 */
import type { GovernedParameterKey } from './limits'

/**
 * Both lists are required and read-only. `keywordsOf` copies them into a new array, so what a
 * caller does with its result cannot change the shared catalogue.
 */
interface Keywords {
  /**
   * Kept in lower case throughout, abbreviations such as "lfl" included, so a comparison that
   * minds case needs text in lower case. Short entries also occur inside longer words, as "lel"
   * does in "parallel", which matters wherever word boundaries are not checked.
   */
  keywordsEn: readonly string[]
  /**
   * Spellings with and without the article or the hamza stand side by side, since each is a
   * different string. A Latin abbreviation may appear here as well: "lel" is in both lists of its
   * limit, so the joined list holds it twice.
   */
  keywordsAr: readonly string[]
}

/** How documents speak of each limit. They are looked for as they stand here, so each way to write one is listed. */
export const KEYWORDS: Record<GovernedParameterKey, Keywords> = {
  fallProtectionTriggerM: {
    keywordsEn: [
      'fall protection',
      'full body harness',
      'safety harness',
      'harness',
      'fall arrest',
      'working at height',
      'work at height',
      'unprotected edge',
      'unprotected side',
    ],
    keywordsAr: [
      'حزام الأمان',
      'حزام امان',
      'الحزام',
      'الحماية من السقوط',
      'مانع السقوط',
      'العمل على ارتفاع',
      'العمل في الأماكن المرتفعة',
      'العمل على المرتفعات',
      'حافة غير محمية',
    ],
  },
  maxFreeFallM: { keywordsEn: ['free fall'], keywordsAr: ['السقوط الحر', 'سقوط حر'] },
  maxDecelerationDistanceM: {
    keywordsEn: ['deceleration distance'],
    keywordsAr: ['مسافة التباطؤ', 'مسافة الإبطاء'],
  },
  scaffoldFallProtectionTriggerM: {
    keywordsEn: ['scaffold'],
    keywordsAr: ['سقالة', 'السقالة', 'السقالات', 'سقالات'],
  },
  steelFallProtectionTriggerM: {
    keywordsEn: ['steel erection', 'structural steel', 'ironwork'],
    keywordsAr: ['تركيب الهياكل المعدنية', 'الهياكل المعدنية', 'الهيكل المعدني', 'تركيب الحديد'],
  },
  protectiveSystemDepthM: {
    keywordsEn: ['shoring', 'protective system', 'trench box', 'sloping', 'benching', 'shielding'],
    keywordsAr: ['تدعيم', 'التدعيم', 'نظام حماية', 'صندوق الخندق', 'الميول', 'تدريج جوانب'],
  },
  egressDepthTriggerM: {
    keywordsEn: ['egress', 'ladder in the trench', 'means of exit', 'means of access'],
    keywordsAr: ['وسيلة خروج', 'وسائل الخروج', 'سلم داخل الخندق', 'وسيلة للخروج'],
  },
  egressMaxTravelM: {
    keywordsEn: ['lateral travel', 'travel distance to'],
    keywordsAr: ['مسافة الانتقال', 'المسافة الأفقية'],
  },
  spoilSetbackMinM: {
    keywordsEn: [
      'spoil',
      'excavated material',
      'edge of the excavation',
      'edge of excavation',
      'materials and equipment',
    ],
    keywordsAr: ['ناتج الحفر', 'مخلفات الحفر', 'حافة الحفر', 'حافة الخندق'],
  },
  ladderLandingExtensionM: {
    keywordsEn: ['ladder', 'side rails', 'extend above'],
    keywordsAr: ['السلم', 'سلم', 'قائمي السلم', 'يمتد السلم'],
  },
  hotWorkClearanceRadiusM: {
    keywordsEn: ['hot work', 'welding', 'cutting', 'combustible', 'combustibles'],
    keywordsAr: [
      'الأعمال الساخنة',
      'أعمال ساخنة',
      'اللحام',
      'القطع',
      'المواد القابلة للاشتعال',
      'المواد القابلة للاحتراق',
    ],
  },
  fireWatchAfterWorkMinutes: {
    keywordsEn: ['fire watch'],
    keywordsAr: ['مراقبة الحريق', 'مراقب الحريق', 'حارس الحريق'],
  },
  oxygenMinPercent: { keywordsEn: ['oxygen', 'o2'], keywordsAr: ['الأكسجين', 'أكسجين', 'الاكسجين'] },
  oxygenMaxPercent: { keywordsEn: ['oxygen', 'o2'], keywordsAr: ['الأكسجين', 'أكسجين', 'الاكسجين'] },
  flammableLflTriggerPercent: {
    keywordsEn: ['lfl', 'lel', 'flammable gas', 'explosive limit', 'flammable limit'],
    keywordsAr: ['الحد الأدنى للاشتعال', 'الحد الأدنى للانفجار', 'الغازات القابلة للاشتعال', 'lel'],
  },
  gasOxyFuelSeparationM: {
    keywordsEn: ['cylinder', 'cylinders', 'oxygen and fuel', 'fuel gas', 'acetylene'],
    keywordsAr: ['أسطوانات', 'اسطوانات', 'أسطوانة', 'الأستيلين', 'الغاز القابل للاشتعال'],
  },
  flammableIgnitionClearanceM: {
    keywordsEn: ['flammable liquid', 'flammable liquids', 'fuel storage', 'ignition source', 'open flame'],
    keywordsAr: [
      'السوائل القابلة للاشتعال',
      'سوائل قابلة للاشتعال',
      'تخزين الوقود',
      'مصادر الاشتعال',
      'مصدر اشتعال',
    ],
  },
  minSlingAngleDeg: {
    keywordsEn: ['sling angle', 'sling', 'rigging'],
    keywordsAr: ['زاوية الحبل', 'زاوية الرفع', 'حبال الرفع', 'الشنكل'],
  },
  chuteDropTriggerM: {
    keywordsEn: ['chute', 'debris', 'dropped'],
    keywordsAr: ['مجرى المخلفات', 'إسقاط المخلفات', 'المخلفات'],
  },
  powerLinePlanningTriggerM: {
    keywordsEn: ['power line', 'power lines', 'overhead line', 'energized line'],
    keywordsAr: ['خط الكهرباء', 'خطوط الكهرباء', 'الخطوط الهوائية', 'خط كهرباء'],
  },
  silicaActionLevelUgM3: { keywordsEn: ['action level'], keywordsAr: ['مستوى الإجراء', 'مستوى التدخل'] },
  silicaPelUgM3: {
    keywordsEn: ['silica', 'permissible exposure', 'exposure limit', 'pel'],
    keywordsAr: ['السيليكا', 'سيليكا', 'حد التعرض'],
  },
}
