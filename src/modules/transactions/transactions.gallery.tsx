import { Card } from '../../core/ui/Card'
import type { Examples } from '../../gallery/examples'
import { RefuelingTransaction } from '../refueling/refuelingTransaction'
import { generalFacts } from './details/generalFacts'
import { TransactionGeneralSection } from './details/TransactionGeneralSection'
import { TransactionProductsSection } from './details/TransactionProductsSection'
import { productsOf } from './details/transactionFacts'
import { HistoryRow } from './HistoryRow'
import { Transaction, TransactionDiscount, TransactionPointsBalance, TransactionProduct } from './transaction'

const discounts = [new TransactionDiscount({ amount: 0.97, name: '3 Cent Rabatt je Liter' })]
const purchase = {
  transaction: new Transaction({
    transactionId: 1,
    type: 'ER',
    typeName: 'Einkauf',
    date: new Date(2026, 11, 28, 17, 42),
    locationName: 'Ruvo Köln-Porz',
    points: 1064,
    totalValue: 1049.59,
    discountValue: 0.97,
    pointsBalances: [new TransactionPointsBalance({ points: 1064, pointTypeName: 'Punkte' })],
    products: [
      new TransactionProduct({ code: 'E10', name: 'Super E10', quantity: 32.41, value: 50.56, discounts }),
      new TransactionProduct({
        code: 'WIPER',
        name: 'Scheibenreiniger-Konzentrat mit Ausgießer',
        quantity: 1,
        value: 999,
      }),
    ],
  }),
  refueling: new RefuelingTransaction({ transactionId: 2, pumpNumber: 3, productCode: 'E10' }),
}
const reward = {
  transaction: new Transaction({ transactionId: 3, type: 'BR', typeName: 'Prämie', points: -1500 }),
  refueling: null,
}

export default {
  'Entries of the history': [purchase, reward].map((item) => (
    <Card key={item.transaction.transactionId}>
      <HistoryRow item={item} data-key="gallery_row" />
    </Card>
  )),
  'What was bought': (
    <TransactionProductsSection item={purchase} products={productsOf(purchase)} texts="ext.transactions" />
  ),
  'What it cost and brought': (
    <TransactionGeneralSection
      title="Transaktionsdetails"
      facts={Object.entries(generalFacts(purchase)).map(([label, value]) => ({ label, value }))}
    />
  ),
} satisfies Examples
